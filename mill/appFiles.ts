/*
 * Answers requests with files from one folder, each compressed when it is first requested and kept
 * in memory from then on. A path that leads to no file gets a 404.
 */
import { existsSync, readFileSync, statSync } from 'node:fs'
import { extname, join, normalize } from 'node:path'
import { gzipSync } from 'node:zlib'
import type { AppServer } from './http'

const types: Record<string, string> = {
  '.css': 'text/css', '.html': 'text/html; charset=utf-8', '.js': 'text/javascript', '.json': 'application/json',
  '.png': 'image/png', '.svg': 'image/svg+xml', '.webp': 'image/webp', '.woff2': 'font/woff2',
}

/** Serves the built app as a web server would: compressed, and with long caching for files that have a hash in their name. */
export function serveFolder(folder: string): AppServer {
  const packed = new Map<string, Buffer>()
  const pack = (file: string) => {
    // A file that changes on disk later is still sent with its first content until `serveFolder`
    // is called anew.
    if (!packed.has(file)) packed.set(file, gzipSync(readFileSync(file)))
    return packed.get(file)!
  }

  return (request, response) => {
    // Decodes before it normalises, so that an encoded slash counts as a separator, too:
    // "/a/..%2Fb" becomes "/b".
    const path = normalize(decodeURIComponent(new URL(request.url!, 'http://app').pathname))
    const file = join(folder, path.endsWith('/') ? `${path}index.html` : path)
    if (!existsSync(file) || !statSync(file).isFile()) return void response.writeHead(404).end()
    response.writeHead(200, {
      'content-type': types[extname(file)] ?? 'application/octet-stream',
      'content-encoding': 'gzip',
      'cache-control': path.startsWith('/assets/') ? 'max-age=31536000, immutable' : 'no-cache',
    })
    response.end(pack(file))
  }
}
