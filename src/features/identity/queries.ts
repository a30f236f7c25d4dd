import type { Papers } from '@/data/identity';
import type { Action } from '@/data/sending';
import { anything, ReadError, type Reader, text } from '@/lib/read';
import { post } from '@/net/http';
import { findPapers } from './papers.lookUp';
import { storedPath } from './photos/storedPath';

/** The answer is an address that shows the photo for a short time. */
const readPath: Reader<string> = (value) => {
  const path = storedPath(text(value));
  if (path) return path;
  throw new ReadError('the address of a photo', value);
};

/** Answers what the exchange knows the photo by. */
export function uploadPaper(photo: File) {
  const body = new FormData();
  body.append('file', photo);
  return post('/spot/api/user/kyc/upload_img', { body, read: readPath });
}

export const sendingPapers = (papers: Papers): Action<unknown> => ({
  key: 'identityPapers',
  path: '/spot/api/user/v4/auth_realname',
  body: papers,
  read: anything,
  find: findPapers(null),
});

const CHECK = { sumsubLevel: 'level1', symbol: 'USDT' };

export const announceProviderCheck = () =>
  post('/spot/api/sumsub/call_back', { body: CHECK, read: anything });

export const fetchProviderToken = () =>
  post('/spot/api/sumsub/getAccessToken', { body: CHECK, read: text });
