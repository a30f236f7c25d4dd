import { createHmac, randomBytes, randomUUID } from 'node:crypto';
import { badParameter, textField } from '../../http/readBody';
import { readPhoto } from '../../http/readPhoto';
import { refusals } from '../../http/refusals';
import { type Call, Content, forSignedIn, get, type SignedInCall } from '../../http/route';
import { decide, identityOf, Review } from './identityOf';

/** So long an address shows its photo. */
const OPEN_FOR = 5 * 60_000;

const secret = randomBytes(32);
const signatureOf = (path: string, until: number) =>
  createHmac('sha256', secret).update(`${path} ${until}`).digest('hex');

/** Answers an address that only its owner is told, and that soon leads nowhere. */
async function upload({ exchange, account, body, headers }: SignedInCall) {
  const photo = await readPhoto(body);
  const day = new Date(exchange.now()).toISOString().slice(0, 10);
  const ending = photo.type === 'image/png' ? 'png' : 'jpg';
  const path = `identity/${account.uid}/${day}/${randomUUID()}.${ending}`;
  identityOf(exchange, account).photos.set(path, photo);
  const until = exchange.now() + OPEN_FOR;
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

const PHOTOS = ['firstPhoto', 'secondPhoto', 'thirdPhoto'];
const TEXTS = ['countryCode', 'numberCode', 'certificateNumber'];
const CHINA = '+86';

function submit({ exchange, account, body }: SignedInCall) {
  const { review, photos } = identityOf(exchange, account);
  if (review === Review.waiting || review === Review.passed) throw refusals.papersUnderReview();
  if (!/^[0-3]$/.test(textField(body, 'certificateType'))) throw badParameter('certificateType');
  const names = body.numberCode === CHINA ? ['userName'] : ['familyName', 'name'];
  const papers = Object.fromEntries(
    [...TEXTS, ...names, ...PHOTOS].map((name) => [name, textField(body, name).trim()]),
  );
  for (const [name, value] of Object.entries(papers)) {
    if (!value || (PHOTOS.includes(name) && !photos.has(value))) throw badParameter(name);
  }
  decide(exchange, account, Review.waiting);
  identityOf(exchange, account).papers = papers;
  return null;
}

export const paperRoutes = [
  forSignedIn('POST', '/spot/api/user/kyc/upload_img', upload),
  forSignedIn('POST', '/spot/api/user/v4/auth_realname', submit),
  get('/identity/:uid/:day/:file', show),
];
