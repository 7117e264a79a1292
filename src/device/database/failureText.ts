const CANNOT_WRITE = /SQLITE_(IOERR|FULL)|QuotaExceeded|NO_SPACE/
/** Every table is made when the database is opened. */
const IS_ERASED = /no such table/

/** A browser tells a full disk to SQLite as any other failure to write, and it is by far the likeliest. */
export function failureText(error: unknown) {
  if (CANNOT_WRITE.test(String(error)))
    return 'The storage of this device seems to be full. Free some space, then try again.'
  if (IS_ERASED.test(String(error)))
    return 'The browser has erased what Tova kept on this device. Close Tova and open it again, to download it anew.'
  return error instanceof Error ? error.message : String(error)
}
