/*
 * Downloads a file in chunks and gives up as soon as it exceeds the size limit.
 */
import { fetchCrossOrigin } from '@/platform/fetchCrossOrigin';

const TIMEOUT_MS = 60_000;

/** Loads a public file from any URL, without sending data about the user. */
export async function fetchFile(url: string, maxBytes: number): Promise<Uint8Array> {
  if (!/^https?:\/\/[^/]/i.test(url)) throw new Error('The URL of the file is not an HTTP URL');
  const response = await fetchCrossOrigin(url, {
    credentials: 'omit',
    referrerPolicy: 'no-referrer',
    signal: AbortSignal.timeout(TIMEOUT_MS),
  });
  if (response.status !== 200 || !response.body)
    throw new Error(`The server responded with status ${response.status}`);

  const reader = response.body.getReader();
  const chunks = [];
  for (let size = 0; ; ) {
    const { done, value } = await reader.read();
    if (done) return new Uint8Array(await new Blob(chunks).arrayBuffer());
    chunks.push(value);
    size += value.byteLength;
    // Counts the bytes received, not a size announced by the server. Exactly `maxBytes` is still
    // accepted.
    if (size > maxBytes) {
      await reader.cancel();
      throw new Error(`The file is larger than ${maxBytes} bytes`);
    }
  }
}
