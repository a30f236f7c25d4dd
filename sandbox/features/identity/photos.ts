import { createHmac, randomBytes, randomUUID } from 'node:crypto';
import { readPhoto } from '../../http/readPhoto';
import { refusals } from '../../http/refusals';
import { type Call, get, RawResponse, type SignedInCall } from '../../http/route';
import { identityOf } from './identityOf';

/** Time for which the URL of a photo is valid. */
const URL_LIFETIME_MS = 5 * 60_000;

const secret = randomBytes(32);
const signatureOf = (path: string, expiresAt: number) =>
  createHmac('sha256', secret).update(`${path} ${expiresAt}`).digest('hex');

/** Stores the uploaded `file` and returns its path. */
export async function storeIdentityPhoto({
  exchange,
  account,
  body,
}: SignedInCall): Promise<string> {
  const photo = await readPhoto(body);
  const day = new Date(exchange.now()).toISOString().slice(0, 10);
  const extension = photo.type === 'image/png' ? 'png' : 'jpg';
  const path = `identity/${account.uid}/${day}/${randomUUID()}.${extension}`;
  identityOf(exchange, account).photos.set(path, photo);
  return path;
}

/**
 * Returns a signed URL for a photo, valid for `URL_LIFETIME_MS`. Only the photo's owner receives
 * it.
 */
export function signedPhotoUrl({ exchange, headers }: Call, path: string): string {
  const expiresAt = exchange.now() + URL_LIFETIME_MS;
  return `http://${headers.host}/${path}?until=${expiresAt}&signature=${signatureOf(path, expiresAt)}`;
}

function serveIdentityPhoto({
  exchange,
  params: { uid = '', day = '', file = '' },
  query,
}: Call): RawResponse {
  const path = `identity/${uid}/${day}/${file}`;
  const expiresAt = Number(query.until);
  const account = exchange.accounts.find(uid);
  const photo = account && identityOf(exchange, account).photos.get(path);
  if (!photo || expiresAt < exchange.now() || query.signature !== signatureOf(path, expiresAt)) {
    throw refusals.notFound();
  }
  return new RawResponse(photo.type, photo.bytes, { isPrivate: true });
}

export const photoRoute = get('/identity/:uid/:day/:file', serveIdentityPhoto);
