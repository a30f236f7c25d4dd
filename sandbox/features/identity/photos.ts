import { createHmac, randomBytes, randomUUID } from 'node:crypto';
import { readPhoto } from '../../http/readPhoto';
import { refusals } from '../../http/refusals';
import { type Call, Content, get, type SignedInCall } from '../../http/route';
import { identityOf } from './identityOf';

/** So long an address shows its photo. */
const OPEN_FOR_MS = 5 * 60_000;

const secret = randomBytes(32);
const signatureOf = (path: string, until: number) =>
  createHmac('sha256', secret).update(`${path} ${until}`).digest('hex');

/** Keeps the "file" of an upload, and answers what it is known by. */
export async function keepPhoto({ exchange, account, body }: SignedInCall): Promise<string> {
  const photo = await readPhoto(body);
  const day = new Date(exchange.now()).toISOString().slice(0, 10);
  const ending = photo.type === 'image/png' ? 'png' : 'jpg';
  const path = `identity/${account.uid}/${day}/${randomUUID()}.${ending}`;
  identityOf(exchange, account).photos.set(path, photo);
  return path;
}

/** Where a photo is shown: only its owner is told, and it soon leads nowhere. */
export function photoAddress({ exchange, headers }: Call, path: string): string {
  const until = exchange.now() + OPEN_FOR_MS;
  return `http://${headers.host}/${path}?until=${until}&signature=${signatureOf(path, until)}`;
}

function show({ exchange, params: { uid = '', day = '', file = '' }, query }: Call): Content {
  const path = `identity/${uid}/${day}/${file}`;
  const until = Number(query.until);
  const account = exchange.accounts.find(uid);
  const photo = account && identityOf(exchange, account).photos.get(path);
  if (!photo || until < exchange.now() || query.signature !== signatureOf(path, until)) {
    throw refusals.notFound();
  }
  return new Content(photo.type, photo.bytes, true);
}

export const photoRoute = get('/identity/:uid/:day/:file', show);
