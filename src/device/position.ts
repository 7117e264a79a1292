/** Indoors a phone may search for ever. */
const FIX_TIME_LIMIT = 30_000

export const HOW_TO_ALLOW_LOCATION =
  "Turn on Location in the phone's settings, and allow it for Tova in the browser's site settings."

/** Never asks the user, so that it is quick. A phone whose location is switched off shows only at the fix. */
export async function mayLocate() {
  if (!navigator.geolocation) return false
  const permission = await navigator.permissions?.query({ name: 'geolocation' })
  return permission?.state !== 'denied'
}

export function fixPosition() {
  return new Promise<{ latitude: number; longitude: number; timestamp: number }>((resolve, reject) =>
    navigator.geolocation.getCurrentPosition(
      ({ coords: { latitude, longitude }, timestamp }) => resolve({ latitude, longitude, timestamp }),
      ({ code, message }) => reject(new Error(`${code} : ${message}\n\n${HOW_TO_ALLOW_LOCATION}`)),
      { timeout: FIX_TIME_LIMIT },
    ),
  )
}
