import { refusals } from './refusals';

export interface Photo {
  readonly type: 'image/png' | 'image/jpeg';
  readonly bytes: Uint8Array;
}

const MOST_BYTES = 5 * 1024 * 1024;

/** By how the file begins: what the sender calls it proves nothing. */
function typeOf(bytes: Uint8Array): Photo['type'] | null {
  const start = Buffer.from(bytes.subarray(0, 4)).toString('hex');
  if (start === '89504e47') return 'image/png';
  return start.startsWith('ffd8ff') ? 'image/jpeg' : null;
}

/** The "file" of an upload. */
export async function readPhoto({ file }: Record<string, unknown>): Promise<Photo> {
  if (!(file instanceof File) || file.size > MOST_BYTES) throw refusals.noPhoto();
  const bytes = new Uint8Array(await file.arrayBuffer());
  const type = typeOf(bytes);
  if (!type) throw refusals.noPhoto();
  return { type, bytes };
}
