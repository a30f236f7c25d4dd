import { type Protection, protectionOf } from '@/data/security';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { askForPasskey } from '@/views/security/passkeys';
import type { VerificationItem } from '@/views/security/verification';
import { changeWithCodes } from './changeWithCodes';
import { type Change, sendChange } from './sendChange';

const PURPOSE = '50';

/** One code is enough: that of the strongest factor that the account has. */
function factorOf({ hasAuthenticator, email, mobile }: Protection): VerificationItem {
  if (hasAuthenticator) return { type: 'google' };
  return email
    ? { type: 'email', account: email, operationType: PURPOSE }
    : { type: 'mobile', account: mobile, operationType: PURPOSE };
}

/** For passkeys: proven with one of them, or with a code when there is none or the user prefers it. */
export async function changeWithOneProof(change: Change): Promise<boolean> {
  const proof = await askForPasskey(null, l10nTranslate('mine_passkeyOtherAuthMethod'));
  if (proof === null) return false;
  const provenBy = (fields: object): Change => ({ ...change, body: { ...fields, ...change.body } });
  if (proof !== 'otherWay') return sendChange(provenBy({ token: proof.token, validateType: 2 }));
  const factor = factorOf(protectionOf(currentSession().user));
  return changeWithCodes([factor], (codes) => provenBy({ ...codes, validateType: 1 }));
}
