import { refusals } from './refusals';

export interface Photo {
  readonly type: 'image/png' | 'image/jpeg';
  readonly bytes: Uint8Array;
}

const MAX_BYTES = 5 * 1024 * 1024;

/** Detects the type by the first bytes of the file. The type sent by the client can be wrong. */
function typeOf(bytes: Uint8Array): Photo['type'] | null {
  const start = Buffer.from(bytes.subarray(0, 4)).toString('hex');
  if (start === '89504e47') return 'image/png';
  return start.startsWith('ffd8ff') ? 'image/jpeg' : null;
}

/** Reads the photo from the field `file` of an upload. */
export async function readPhoto({ file }: Record<string, unknown>): Promise<Photo> {
  if (!(file instanceof File) || file.size > MAX_BYTES) throw refusals.noPhoto();
  const bytes = new Uint8Array(await file.arrayBuffer());
  const type = typeOf(bytes);
  if (!type) throw refusals.noPhoto();
  return { type, bytes };
}
