import type { IdentityData } from '@/data/identity';
import type { Action } from '@/data/sending';
import { anything, ReadError, type Reader, text } from '@/lib/read';
import { post } from '@/net/http';
import { identityDataLookUp } from './identityData.lookUp';
import { photoPathOf } from './photos/photoPathOf';

/** The exchange responds with a temporary URL of the photo. */
const readPath: Reader<string> = (value) => {
  const path = photoPathOf(text(value));
  if (path) return path;
  throw new ReadError('the URL of a photo', value);
};

/** Returns the path under which the exchange has stored the photo. */
export function uploadIdentityPhoto(photo: File) {
  const body = new FormData();
  body.append('file', photo);
  return post('/spot/api/user/kyc/upload_img', { body, read: readPath });
}

export const submitIdentityDataAction = (identityData: IdentityData): Action<unknown> => ({
  key: 'identityPapers',
  path: '/spot/api/user/v4/auth_realname',
  body: identityData,
  read: anything,
  lookUp: identityDataLookUp(null),
});

const PROVIDER_CHECK = { sumsubLevel: 'level1', symbol: 'USDT' };

/**
 * Reports that the user starts the identity check of the exchange's provider. If this fails, the
 * check must not be opened.
 */
export const announceProviderCheck = () =>
  post('/spot/api/sumsub/call_back', { body: PROVIDER_CHECK, read: anything });

export const fetchProviderToken = () =>
  post('/spot/api/sumsub/getAccessToken', { body: PROVIDER_CHECK, read: text });
