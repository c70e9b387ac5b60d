/** A table of the browser's database, with text keys. */
export function openTable<Value>(table: 'records' | 'files') {
  const within = async <Result>(mode: IDBTransactionMode, action: (store: IDBObjectStore) => Promise<Result>) => {
    const transaction = (await openDatabase()).transaction(table, mode)
    const [result] = await Promise.all([action(transaction.objectStore(table)), completed(transaction)])
    return result
  }

  return {
    get: (key: string) => within('readonly', store => done<Value | undefined>(store.get(key))),
    set: (key: string, value: Value) => within('readwrite', store => done(store.put(value, key))),
    remove: (key: string) => within('readwrite', store => done(store.delete(key))),
    /** All values whose key begins with a prefix, sorted by key. */
    list: (prefix: string) => within('readonly', async store => {
      const range = IDBKeyRange.bound(prefix, prefix + '\uffff')
      const [keys, values] = await Promise.all([done(store.getAllKeys(range)), done<Value[]>(store.getAll(range))])
      return keys.map((key, place) => ({ key: String(key), value: values[place]! }))
    }),
  }
}

let database: Promise<IDBDatabase> | undefined

function openDatabase() {
  if (!database) {
    const request = indexedDB.open('mill-app', 1)
    request.onupgradeneeded = () => {
      request.result.createObjectStore('records')
      request.result.createObjectStore('files')
    }
    database = done(request)
    database.catch(() => { database = undefined })
  }
  return database
}

const done = <Result>(request: IDBRequest<Result>) => new Promise<Result>((resolve, reject) => {
  request.onsuccess = () => resolve(request.result)
  request.onerror = () => reject(request.error)
})

/** Resolves once the changes are stored. A full phone may accept each of them and refuse the whole afterwards. */
const completed = (transaction: IDBTransaction) => new Promise<void>((resolve, reject) => {
  transaction.oncomplete = () => resolve()
  transaction.onabort = () => reject(transaction.error)
})
