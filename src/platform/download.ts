/** Milliseconds without any data after which a download fails. */
const longestPause = 30_000

interface Progress {
  /** Called with the loaded and the total bytes. The total is 0 if the server doesn't send it. */
  onProgress: (loaded: number, total: number) => void
  signal: AbortSignal
}

/**
 * Downloads a file. `sentFrom` is its address after all redirects. Fails when no data has arrived for `longestPause`
 * milliseconds.
 */
export async function downloadFile(address: string, { onProgress, signal }: Progress): Promise<{ content: Blob, sentFrom: string }> {
  const stopper = new AbortController()
  const stop = () => stopper.abort()
  signal.addEventListener('abort', stop)
  if (signal.aborted) stop()
  let timer = setTimeout(stop, longestPause)
  try {
    const reply = await fetch(address, { signal: stopper.signal })
    if (!reply.ok) throw new Error(`${address} answered ${reply.status}`)
    const total = Number(reply.headers.get('content-length')) || 0
    const reader = reply.body!.getReader()
    const parts: Uint8Array<ArrayBuffer>[] = []
    let loaded = 0
    for (let next = await reader.read(); !next.done; next = await reader.read()) {
      clearTimeout(timer)
      timer = setTimeout(stop, longestPause)
      parts.push(next.value)
      onProgress(loaded += next.value.length, total)
    }
    return { content: new Blob(parts), sentFrom: reply.url }
  } finally {
    clearTimeout(timer)
    signal.removeEventListener('abort', stop)
  }
}
