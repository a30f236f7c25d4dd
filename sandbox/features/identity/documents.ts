import { badParameter, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import { forSignedIn, type SignedInCall } from '../../http/route';
import { IdentityReview, identityOf, setIdentityReview } from './identityOf';
import { photoRoute, signedPhotoUrl, storeIdentityPhoto } from './photos';

const PHOTO_FIELDS = ['firstPhoto', 'secondPhoto', 'thirdPhoto'];
const TEXT_FIELDS = ['countryCode', 'numberCode', 'certificateNumber'];
const CHINA_DIAL_CODE = '+86';

function submitDocuments({ exchange, account, body }: SignedInCall) {
  const { review, photos } = identityOf(exchange, account);
  if (review === IdentityReview.underReview || review === IdentityReview.passed)
    throw refusals.documentsUnderReview();
  if (!/^[0-3]$/.test(textField(body, 'certificateType'))) throw badParameter('certificateType');
  const names = body.numberCode === CHINA_DIAL_CODE ? ['userName'] : ['familyName', 'name'];
  const documents = Object.fromEntries(
    [...TEXT_FIELDS, ...names, ...PHOTO_FIELDS].map((name) => [name, textField(body, name).trim()]),
  );
  for (const [name, value] of Object.entries(documents)) {
    if (!value || (PHOTO_FIELDS.includes(name) && !photos.has(value))) throw badParameter(name);
  }
  setIdentityReview(exchange, account, IdentityReview.underReview);
  identityOf(exchange, account).documents = documents;
  return null;
}

export const documentRoutes = [
  forSignedIn('POST', '/spot/api/user/kyc/upload_img', async (call) =>
    signedPhotoUrl(call, await storeIdentityPhoto(call)),
  ),
  forSignedIn('POST', '/spot/api/user/v4/auth_realname', submitDocuments),
  photoRoute,
];
