import { badParameter, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import { forSignedIn, type SignedInCall } from '../../http/route';
import { identityOf, Review, setIdentityReview } from './identityOf';
import { photoRoute, signedPhotoUrl, storeIdentityPhoto } from './photos';

const PHOTOS = ['firstPhoto', 'secondPhoto', 'thirdPhoto'];
const TEXTS = ['countryCode', 'numberCode', 'certificateNumber'];
const CHINA = '+86';

function submit({ exchange, account, body }: SignedInCall) {
  const { review, photos } = identityOf(exchange, account);
  if (review === Review.waiting || review === Review.passed) throw refusals.documentsUnderReview();
  if (!/^[0-3]$/.test(textField(body, 'certificateType'))) throw badParameter('certificateType');
  const names = body.numberCode === CHINA ? ['userName'] : ['familyName', 'name'];
  const documents = Object.fromEntries(
    [...TEXTS, ...names, ...PHOTOS].map((name) => [name, textField(body, name).trim()]),
  );
  for (const [name, value] of Object.entries(documents)) {
    if (!value || (PHOTOS.includes(name) && !photos.has(value))) throw badParameter(name);
  }
  setIdentityReview(exchange, account, Review.waiting);
  identityOf(exchange, account).documents = documents;
  return null;
}

export const documentRoutes = [
  forSignedIn('POST', '/spot/api/user/kyc/upload_img', async (call) =>
    signedPhotoUrl(call, await storeIdentityPhoto(call)),
  ),
  forSignedIn('POST', '/spot/api/user/v4/auth_realname', submit),
  photoRoute,
];
