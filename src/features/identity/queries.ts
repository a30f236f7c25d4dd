import type { Papers } from '@/data/identity';
import type { Action } from '@/data/sending';
import { anything, text } from '@/lib/read';
import { post } from '@/net/http';
import { findPapers } from './papers.lookUp';

/** Answers an address that shows the photo for a short time. */
export function uploadPaper(photo: File) {
  const body = new FormData();
  body.append('file', photo);
  return post('/spot/api/user/kyc/upload_img', { body, read: text });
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
