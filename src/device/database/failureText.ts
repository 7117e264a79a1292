const CANNOT_WRITE = /SQLITE_(IOERR|FULL)|QuotaExceeded/

/** A browser tells a full disk to SQLite as any other failure to write, and it is by far the likeliest. */
export function failureText(error: unknown) {
  if (CANNOT_WRITE.test(String(error)))
    return 'The storage of this device seems to be full. Free some space, then try again.'
  return error instanceof Error ? error.message : String(error)
}
