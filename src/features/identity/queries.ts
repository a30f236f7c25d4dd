import type { Papers } from '@/data/identity';
import { anything, text } from '@/lib/read';
import { post } from '@/net/http';

/** Answers an address that shows the photo for a short time. */
export function uploadPaper(photo: File) {
  const body = new FormData();
  body.append('file', photo);
  return post('/spot/api/user/kyc/upload_img', { body, read: text });
}

export const sendPapers = (papers: Papers) =>
  post('/spot/api/user/v4/auth_realname', { body: papers, read: anything });

const CHECK = { sumsubLevel: 'level1', symbol: 'USDT' };

export const announceProviderCheck = () =>
  post('/spot/api/sumsub/call_back', { body: CHECK, read: anything });

export const fetchProviderToken = () =>
  post('/spot/api/sumsub/getAccessToken', { body: CHECK, read: text });
