const JPEG_QUALITY = 0.5
/** The largest canvas that every phone can draw. */
const LONGEST_SIDE = 4096

/**
 * One photo as a JPEG data URL, or nothing when the user came back without one.
 * Call it within a few seconds of his press: later the browser opens no camera.
 * `whileReading` is put around the work on the photo, which takes a plain phone seconds.
 */
export async function takePhoto(whileReading = (read: () => Promise<string>) => read()) {
  const photo = await openCamera()
  return photo && whileReading(() => toJpeg(photo))
}

function openCamera() {
  const input = Object.assign(document.createElement('input'), {
    type: 'file',
    accept: 'image/*',
    hidden: true,
  })
  input.setAttribute('capture', 'environment')
  // An input outside the page may be collected while the camera is open, and its photo with it.
  document.body.append(input)

  return new Promise<File | undefined>((resolve, reject) => {
    input.onchange = () => resolve(input.files?.[0])
    input.oncancel = () => resolve(undefined)
    try {
      // Unlike `click`, this says when the press is too long ago.
      input.showPicker()
    } catch (cause) {
      reject(new Error('The camera could not be opened. Please press the button again.', { cause }))
    }
  }).finally(() => input.remove())
}

async function toJpeg(photo: File) {
  const bitmap = await createImageBitmap(photo).catch((cause: unknown) => {
    throw new Error('The photo could not be read. Please take it again.', { cause })
  })
  const scale = Math.min(1, LONGEST_SIDE / Math.max(bitmap.width, bitmap.height))
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(bitmap.width * scale)
  canvas.height = Math.round(bitmap.height * scale)
  canvas.getContext('2d')!.drawImage(bitmap, 0, 0, canvas.width, canvas.height)
  bitmap.close()
  return canvas.toDataURL('image/jpeg', JPEG_QUALITY)
}
