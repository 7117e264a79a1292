// Shared preferences, in IndexedDB because the pages and the database's worker both use them.
import { failureText } from './database/failureText'

const STORE = 'preferences'
/** A host name has one storage for all that lies on it, and the user of a plain browser isn't the phone's. */
const DATABASE = import.meta.env.VITE_IS_APP === 'false' ? 'tova-browser' : 'tova'

let opened: Promise<IDBDatabase> | undefined

function open() {
  return (opened ??= new Promise((resolve, reject) => {
    const request = indexedDB.open(DATABASE, 1)
    request.onupgradeneeded = () => request.result.createObjectStore(STORE)
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  }))
}

const begin = async (mode: IDBTransactionMode) =>
  (await open()).transaction(STORE, mode, { durability: 'strict' })

async function transact<T>(mode: IDBTransactionMode, act: (store: IDBObjectStore) => IDBRequest<T>) {
  const transaction = await begin(mode).catch(() => {
    // After a write on a full disk the browser closes the database, which works again once there is space.
    opened = undefined
    return begin(mode)
  })
  const request = act(transaction.objectStore(STORE))
  return new Promise<T>((resolve, reject) => {
    transaction.oncomplete = () => resolve(request.result)
    transaction.onabort = () => reject(transaction.error)
  })
}

/** A key that was never set reads as the empty text. */
export async function getPreference(key: string): Promise<string> {
  return (await transact('readonly', (store) => store.get(key))) ?? ''
}

/** Resolves once the value is on disk. A record is stored as its JSON text. The empty text takes no space, even on a full disk. */
export async function setPreference(key: string, value: string | object): Promise<void> {
  const text = typeof value === 'string' ? value : JSON.stringify(value)
  try {
    if (text) await transact('readwrite', (store) => store.put(text, key))
    else await transact('readwrite', (store) => store.delete(key))
  } catch (cause) {
    throw new Error(failureText(cause), { cause })
  }
}
