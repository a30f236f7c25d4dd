import { createHmac, randomBytes, randomUUID } from 'node:crypto';
import { readPhoto } from '../../http/readPhoto';
import { refusals } from '../../http/refusals';
import { type Call, get, RawResponse, type SignedInCall } from '../../http/route';
import { identityOf } from './identityOf';

/** Time for which the URL of a photo is valid. */
const OPEN_FOR_MS = 5 * 60_000;

const secret = randomBytes(32);
const signatureOf = (path: string, until: number) =>
  createHmac('sha256', secret).update(`${path} ${until}`).digest('hex');

/** Stores the uploaded `file` and returns its path. */
export async function storeIdentityPhoto({
  exchange,
  account,
  body,
}: SignedInCall): Promise<string> {
  const photo = await readPhoto(body);
  const day = new Date(exchange.now()).toISOString().slice(0, 10);
  const ending = photo.type === 'image/png' ? 'png' : 'jpg';
  const path = `identity/${account.uid}/${day}/${randomUUID()}.${ending}`;
  identityOf(exchange, account).photos.set(path, photo);
  return path;
}

/**
 * Returns a signed URL for a photo, valid for `OPEN_FOR_MS`. Only the photo's owner receives it.
 */
export function signedPhotoUrl({ exchange, headers }: Call, path: string): string {
  const until = exchange.now() + OPEN_FOR_MS;
  return `http://${headers.host}/${path}?until=${until}&signature=${signatureOf(path, until)}`;
}

function show({ exchange, params: { uid = '', day = '', file = '' }, query }: Call): RawResponse {
  const path = `identity/${uid}/${day}/${file}`;
  const until = Number(query.until);
  const account = exchange.accounts.find(uid);
  const photo = account && identityOf(exchange, account).photos.get(path);
  if (!photo || until < exchange.now() || query.signature !== signatureOf(path, until)) {
    throw refusals.notFound();
  }
  return new RawResponse(photo.type, photo.bytes, true);
}

export const photoRoute = get('/identity/:uid/:day/:file', show);
