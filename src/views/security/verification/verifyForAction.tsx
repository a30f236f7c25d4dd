import { ShieldAlert } from 'lucide-react';
import { hasVerificationMethod, verificationMethodsOf } from '@/data/security';
import { withTimeout } from '@/lib/withTimeout';
import { push } from '@/navigation';
import { currentSession, refreshSignedInUser } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { askForPasskey, SIGNED_IN_USER } from '@/views/security/passkeys';
import type { SendVerified, Verification } from '@/views/sending';
import { askForCodes } from './askForCodes';
import type { VerificationItem } from './VerificationItem';

/** Numbers that the exchange gives to the purposes of codes. */
const CODE_PURPOSES = {
  withdrawOnChain: { email: '10', mobile: '10' },
  withdrawInternal: { email: '19', mobile: '34' },
  card: { email: '70', mobile: '70' },
  addWithdrawAddress: { email: '13', mobile: '11' },
  deleteWithdrawAddress: { email: '12', mobile: '12' },
  editWithdrawAddress: { email: '1301', mobile: '1301' },
  redPacket: { email: '17', mobile: '17' },
} as const;

export type GuardedAction = keyof typeof CODE_PURPOSES;

/** Text keys that tell the user which action is waiting for the verification. */
const WAITING_TEXTS: Readonly<Record<GuardedAction, string>> = {
  withdrawOnChain: 'verification_withdrawalWaits',
  withdrawInternal: 'verification_withdrawalWaits',
  card: 'verification_cardWaits',
  addWithdrawAddress: 'verification_addressWaits',
  deleteWithdrawAddress: 'verification_addressWaits',
  editWithdrawAddress: 'verification_addressWaits',
  redPacket: 'verification_redPacketWaits',
};

/** Timeout for reloading the user's security settings. After that, the cached ones are used. */
const RELOAD_TIMEOUT_MS = 3_000;

/**
 * Returns the verification for an action that moves money or changes where it can go: by passkey,
 * or by a code of each factor that the account has.
 *
 *     sendAndShowOutcome({ ...withdrawal, verification: verifyForAction('withdrawOnChain') });
 */
export const verifyForAction =
  (action: GuardedAction): Verification =>
  async (send) => {
    await blockPageWhile(withTimeout(refreshSignedInUser(), RELOAD_TIMEOUT_MS).catch(() => {}));
    if (verificationMethodsOf(currentSession().user).hasPasskey)
      return verifyByPasskey(action, send);
    // The user can create a passkey there and then verify, or choose another method.
    const choice = await push('/passkeyHomeScreen', {
      needToVerify: true,
      reason: [WAITING_TEXTS[action], 'verification_proveFirst']
        .map((key) => l10nTranslate(key))
        .join(' ')
        // Chinese has no space after a full stop.
        .replace('。 ', '。'),
    });
    if (choice === 'verify') await verifyForAction(action)(send);
    if (choice === 'otherWay') await verifyByCodes(action, send);
  };

/** `validateType` 2 tells the exchange that the user was verified by passkey. */
async function verifyByPasskey(action: GuardedAction, send: SendVerified) {
  const outcome = await askForPasskey(
    SIGNED_IN_USER,
    l10nTranslate('assets_passkeyOtherAuthMethod'),
  );
  if (outcome === null) return;
  if (outcome === 'otherWay') return verifyByCodes(action, send);
  const { token } = outcome;
  await send({ validateType: 2, token, passKeyToken: token });
}

/** `validCodeType` 1 tells the exchange that the user was verified by codes. */
async function verifyByCodes(action: GuardedAction, send: SendVerified) {
  const canUseCodes = await hasVerificationMethod(({ hasAuthenticator }) => hasAuthenticator);
  // Null if that isn't known. The user has already seen an error message then.
  if (canUseCodes === null) return;
  if (!canUseCodes) return void offerAuthenticator();
  const { email, mobile, checksMobile } = verificationMethodsOf(currentSession().user);
  const purposes = CODE_PURPOSES[action];
  const items: VerificationItem[] = [];
  if (email) items.push({ type: 'email', account: email, operationType: purposes.email });
  if (checksMobile) {
    items.push({ type: 'mobile', account: mobile, operationType: purposes.mobile });
  }
  items.push({ type: 'google' });
  const canAskAgain = true;
  await askForCodes({
    items,
    submit: (codes) => send({ ...codes, validCodeType: 1 }, canAskAgain),
  });
}

async function offerAuthenticator() {
  const agreed = await confirm({
    image: <Icon icon={ShieldAlert} size={60} className="text-warning" />,
    title: l10nTranslate('assets_securityTip'),
    content: (
      <>
        <p>{l10nTranslate('assets_securityVerificationTip')}</p>
        <p className="mt-2 font-medium text-primary">{l10nTranslate('assets_bindGoogleAuth')}</p>
      </>
    ),
    confirmText: l10nTranslate('assets_goEnable'),
  });
  if (agreed) void push('/securityHome');
}
