import { createReadStream, existsSync, statSync } from 'node:fs';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname, join, normalize, sep } from 'node:path';
import { pipeline } from 'node:stream';
import { createGzip } from 'node:zlib';

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.webmanifest': 'application/manifest+json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.wasm': 'application/wasm',
  '.woff2': 'font/woff2',
  '.map': 'application/json',
};
const COMPRESSED_TYPES = new Set(['.html', '.js', '.css', '.json', '.svg', '.wasm', '.map']);

/** Serves the built app. Paths without a file extension are pages of the app: `index.html`. */
export function serveFolder(folder: string) {
  return (request: IncomingMessage, response: ServerResponse) => {
    const path = fileFor(folder, request.url ?? '/');
    if (!path) {
      response.writeHead(404).end();
      return;
    }
    const type = extname(path);
    const isCompressed =
      COMPRESSED_TYPES.has(type) && /\bgzip\b/.test(String(request.headers['accept-encoding']));
    response.writeHead(200, {
      'content-type': TYPES[type] ?? 'application/octet-stream',
      'cache-control': path.includes(`${sep}assets${sep}`)
        ? 'public, max-age=31536000, immutable'
        : 'no-cache',
      vary: 'accept-encoding',
      // This directive only works as a header: browsers ignore it in a `<meta>` element.
      'content-security-policy': "frame-ancestors 'self'",
      ...(isCompressed && { 'content-encoding': 'gzip' }),
    });
    const steps = isCompressed ? [createGzip()] : [];
    // Also closes the file if the browser disconnects.
    pipeline([createReadStream(path), ...steps, response], () => {});
  };
}

function fileFor(folder: string, url: string): string | null {
  let path: string;
  try {
    path = normalize(decodeURIComponent(new URL(url, 'http://app').pathname));
  } catch {
    return null;
  }
  const file = join(folder, path);
  if (!file.startsWith(normalize(folder))) return null;
  if (existsSync(file) && statSync(file).isFile()) return file;
  return extname(path) ? null : join(folder, 'index.html');
}
