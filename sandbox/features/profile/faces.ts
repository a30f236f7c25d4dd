import { randomUUID } from 'node:crypto';
import { drawIcon, type IconName } from '../../http/drawIcon';
import { badParameter, textField } from '../../http/readBody';
import { type Photo, readPhoto } from '../../http/readPhoto';
import { refusals } from '../../http/refusals';
import { type Call, Content, forSignedIn, get, type SignedInCall } from '../../http/route';
import { profileOf } from '../session';
import { accountState, exchangeState } from '../state';

/** Offered to everybody: an animal on a ground of its own. */
const ANIMALS: readonly (readonly [IconName, string, string])[] = [
  ['Cat', '#ff9a5a', '#ff5f6d'],
  ['Dog', '#4facfe', '#2d6fe8'],
  ['Bird', '#43e97b', '#12a86b'],
  ['Fish', '#28d2e5', '#0893ab'],
  ['Rabbit', '#f78ca0', '#b07cff'],
  ['Squirrel', '#f5b94d', '#d9782d'],
  ['Turtle', '#a8e063', '#56ab2f'],
  ['Snail', '#b6a1ff', '#6a5af9'],
];

const MOST_FACES = 10;

const photos = exchangeState('faces', () => new Map<string, Photo>());
const ownFaces = accountState('faces', () => ({ ids: [] as string[] }));

export const faceAddress = ({ headers }: Call, file: string) =>
  `http://${headers.host}/static/face/${file}`;

const catalogue = (call: SignedInCall) => ({
  defaultAvatars: ANIMALS.map(([name], index) => ({
    id: index + 1,
    avatarUrl: faceAddress(call, `${name}.svg`),
  })),
  customAvatars: ownFaces(call.exchange, call.account).ids.map((id) => ({
    id,
    avatarUrl: faceAddress(call, id),
  })),
});

/** Gives a picture an address that lasts. */
export function keepFace(call: Call, photo: Photo): string {
  const id = randomUUID();
  photos(call.exchange).set(id, photo);
  return faceAddress(call, id);
}

async function upload(call: SignedInCall) {
  const own = ownFaces(call.exchange, call.account);
  const photo = await readPhoto(call.body);
  if (own.ids.length >= MOST_FACES) throw refusals.tooManyPictures();
  const address = keepFace(call, photo);
  own.ids.unshift(address.slice(faceAddress(call, '').length));
  return address;
}

function choose(call: SignedInCall) {
  const avatarUrl = textField(call.body, 'avatarUrl');
  const { defaultAvatars, customAvatars } = catalogue(call);
  const isKnown = [...defaultAvatars, ...customAvatars].some((one) => one.avatarUrl === avatarUrl);
  if (!isKnown) throw badParameter('avatarUrl');
  profileOf(call.exchange, call.account).avatarUrl = avatarUrl;
  return true;
}

/** Whoever deletes the picture in use has none. */
function remove(call: SignedInCall) {
  const { exchange, account, body } = call;
  const own = ownFaces(exchange, account);
  if (!Array.isArray(body.ids) || !body.ids.every((id) => own.ids.includes(id))) {
    throw badParameter('ids');
  }
  const profile = profileOf(exchange, account);
  for (const id of body.ids) {
    photos(exchange).delete(id);
    if (profile.avatarUrl === faceAddress(call, id)) profile.avatarUrl = '';
  }
  own.ids = own.ids.filter((id) => !(body.ids as string[]).includes(id));
  return true;
}

/** Whether the exchange shows a picture under this address. */
export function isFace(call: Call, address: string): boolean {
  const base = faceAddress(call, '');
  const file = address.slice(base.length);
  const isDrawn = ANIMALS.some(([name]) => `${name}.svg` === file);
  return address.startsWith(base) && (isDrawn || photos(call.exchange).has(file));
}

async function picture({ exchange, params: { file = '' } }: Call): Promise<Content> {
  const photo = photos(exchange).get(file);
  if (photo) return new Content(photo.type, photo.bytes);
  const [animal, from, to] = ANIMALS.find(([name]) => `${name}.svg` === file) ?? [];
  if (!animal) throw refusals.notFound();
  const place = { x: 24, y: 24, size: 72 };
  const drawing = await drawIcon(animal, { ...place, color: '#fff', strokeWidth: 1.5 });
  return new Content(
    'image/svg+xml',
    `<svg xmlns="http://www.w3.org/2000/svg" width="120" height="120"><linearGradient id="g" x2="1" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient><path fill="url(#g)" d="M0 0h120v120H0z"/>${drawing}</svg>`,
  );
}

/** The pictures that users are seen by. */
export const faceRoutes = [
  forSignedIn('GET', '/spot/api/user/avatars', catalogue),
  forSignedIn('POST', '/spot/api/user/uploadAvatar', upload),
  forSignedIn('POST', '/spot/api/user/modifyAvatarUrl', choose),
  forSignedIn('POST', '/spot/api/user/deleteAvatar', remove),
  get('/static/face/:file', picture),
];
