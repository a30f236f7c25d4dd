import { randomUUID } from 'node:crypto';
import { drawIcon, type IconName } from '../../http/drawIcon';
import { badParameter, textField } from '../../http/readBody';
import { type Photo, readPhoto } from '../../http/readPhoto';
import { refusals } from '../../http/refusals';
import { type Call, forSignedIn, get, RawResponse, type SignedInCall } from '../../http/route';
import { profileOf } from '../session';
import { defineAccountState, defineExchangeState } from '../state';

/** Avatars that every user can choose: an icon on a gradient of two colours. */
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

const MAX_AVATARS = 10;

const photos = defineExchangeState('avatars', () => new Map<string, Photo>());
const uploadedAvatarsOf = defineAccountState('avatars', () => ({ ids: [] as string[] }));

export const avatarUrlOf = ({ headers }: Call, file: string) =>
  `http://${headers.host}/static/face/${file}`;

const catalogue = (call: SignedInCall) => ({
  defaultAvatars: ANIMALS.map(([name], index) => ({
    id: index + 1,
    avatarUrl: avatarUrlOf(call, `${name}.svg`),
  })),
  customAvatars: uploadedAvatarsOf(call.exchange, call.account).ids.map((id) => ({
    id,
    avatarUrl: avatarUrlOf(call, id),
  })),
});

/** Stores a picture and returns its permanent URL. */
export function storeAvatar(call: Call, photo: Photo): string {
  const id = randomUUID();
  photos(call.exchange).set(id, photo);
  return avatarUrlOf(call, id);
}

async function upload(call: SignedInCall) {
  const uploaded = uploadedAvatarsOf(call.exchange, call.account);
  const photo = await readPhoto(call.body);
  if (uploaded.ids.length >= MAX_AVATARS) throw refusals.tooManyPictures();
  const url = storeAvatar(call, photo);
  uploaded.ids.unshift(url.slice(avatarUrlOf(call, '').length));
  return url;
}

function select(call: SignedInCall) {
  const avatarUrl = textField(call.body, 'avatarUrl');
  const { defaultAvatars, customAvatars } = catalogue(call);
  const isKnown = [...defaultAvatars, ...customAvatars].some(
    (avatar) => avatar.avatarUrl === avatarUrl,
  );
  if (!isKnown) throw badParameter('avatarUrl');
  profileOf(call.exchange, call.account).avatarUrl = avatarUrl;
  return true;
}

/**
 * Deletes avatars that the user has uploaded. A user who deletes their current avatar has none
 * afterwards.
 */
function remove(call: SignedInCall) {
  const { exchange, account, body } = call;
  const uploaded = uploadedAvatarsOf(exchange, account);
  if (!Array.isArray(body.ids) || !body.ids.every((id) => uploaded.ids.includes(id))) {
    throw badParameter('ids');
  }
  const profile = profileOf(exchange, account);
  for (const id of body.ids) {
    photos(exchange).delete(id);
    if (profile.avatarUrl === avatarUrlOf(call, id)) profile.avatarUrl = '';
  }
  uploaded.ids = uploaded.ids.filter((id) => !(body.ids as string[]).includes(id));
  return true;
}

/** Returns whether the URL leads to an avatar that this exchange stores. */
export function isAvatarUrl(call: Call, url: string): boolean {
  const base = avatarUrlOf(call, '');
  const file = url.slice(base.length);
  const isAnimal = ANIMALS.some(([name]) => `${name}.svg` === file);
  return url.startsWith(base) && (isAnimal || photos(call.exchange).has(file));
}

async function picture({ exchange, params: { file = '' } }: Call): Promise<RawResponse> {
  const photo = photos(exchange).get(file);
  if (photo) return new RawResponse(photo.type, photo.bytes);
  const [animal, from, to] = ANIMALS.find(([name]) => `${name}.svg` === file) ?? [];
  if (!animal) throw refusals.notFound();
  const position = { x: 24, y: 24, size: 72 };
  const drawing = await drawIcon(animal, { ...position, color: '#fff', strokeWidth: 1.5 });
  return new RawResponse(
    'image/svg+xml',
    `<svg xmlns="http://www.w3.org/2000/svg" width="120" height="120"><linearGradient id="g" x2="1" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient><path fill="url(#g)" d="M0 0h120v120H0z"/>${drawing}</svg>`,
  );
}

export const avatarRoutes = [
  forSignedIn('GET', '/spot/api/user/avatars', catalogue),
  forSignedIn('POST', '/spot/api/user/uploadAvatar', upload),
  forSignedIn('POST', '/spot/api/user/modifyAvatarUrl', select),
  forSignedIn('POST', '/spot/api/user/deleteAvatar', remove),
  get('/static/face/:file', picture),
];
