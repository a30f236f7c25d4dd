import { randomUUID } from 'node:crypto';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { badParameter } from '../../http/readBody';
import { type Photo, readPhoto } from '../../http/readPhoto';
import { refusals } from '../../http/refusals';
import { type Call, forSignedIn, get, RawResponse, type SignedInCall } from '../../http/route';
import { defineExchangeState } from '../state';

export interface UploadedPhoto extends Photo {
  readonly name: string;
  /** UID of the user who has uploaded the photo. */
  readonly owner: string;
}

const URL_LIFETIME_MINUTES = 10;

/**
 * Photos that users have uploaded, for a question to support or an application as lead trader:
 * `all` by file name, and `byUrlKey` by the last part of their URLs. Each URL is valid for
 * `URL_LIFETIME_MINUTES`.
 */
const uploadedPhotosOf = defineExchangeState('uploaded photos', () => ({
  all: new Map<string, UploadedPhoto>(),
  byUrlKey: new Map<string, { readonly photo: UploadedPhoto; readonly expiresAt: number }>(),
}));

const baseUrlOf = ({ headers }: Call) => `http://${headers.host}/static/support/`;

function publishPhoto(exchange: Exchange, key: string, photo: UploadedPhoto) {
  const expiresAt = exchange.now() + URL_LIFETIME_MINUTES * 60_000;
  uploadedPhotosOf(exchange).byUrlKey.set(key, { photo, expiresAt });
  return key;
}

async function upload(call: SignedInCall) {
  const { exchange, account, body } = call;
  const photo = await readPhoto(body);
  const name = `${randomUUID()}.${photo.type === 'image/png' ? 'png' : 'jpg'}`;
  const uploaded = { ...photo, name, owner: account.uid };
  uploadedPhotosOf(exchange).all.set(name, uploaded);
  return {
    filename: body.file instanceof File ? body.file.name : name,
    filenameStr: publishPhoto(exchange, name, uploaded),
    base_image_url: baseUrlOf(call),
  };
}

function serveUploadedPhoto({ exchange, params: { key = '' } }: Call) {
  const published = uploadedPhotosOf(exchange).byUrlKey.get(key);
  if (!published || published.expiresAt < exchange.now()) throw refusals.notFound();
  return new RawResponse(published.photo.type, published.photo.bytes, { isPrivate: true });
}

const MAX_PHOTOS = 4;

/**
 * Returns the photos that a question contains. Refuses photos of other users, and more than
 * `MAX_PHOTOS`.
 */
export function photosField(exchange: Exchange, account: Account, value: unknown) {
  if (!Array.isArray(value) || value.length > MAX_PHOTOS) throw badParameter('imageDataStrs');
  return value.map((name) => {
    const photo = uploadedPhotosOf(exchange).all.get(String(name));
    if (photo?.owner !== account.uid) throw badParameter('imageDataStrs');
    return photo;
  });
}

/**
 * Returns the photo at a URL that the upload has returned to the same user. Returns null for any
 * other URL.
 */
export function findUploadedPhoto(call: SignedInCall, url: unknown): UploadedPhoto | null {
  const base = baseUrlOf(call);
  if (typeof url !== 'string' || !url.startsWith(base)) return null;
  const photo = uploadedPhotosOf(call.exchange).all.get(url.slice(base.length));
  return photo?.owner === call.account.uid ? photo : null;
}

/** Returns a new URL for a photo, valid for `URL_LIFETIME_MINUTES`. */
export const supportPhotoUrl = (call: Call, photo: UploadedPhoto) =>
  baseUrlOf(call) + publishPhoto(call.exchange, randomUUID(), photo);

export const photoRoutes = [
  forSignedIn('POST', '/spot/api/common/upload_img', upload),
  get('/static/support/:key', serveUploadedPhoto),
];
