import { ShieldAlert } from 'lucide-react';
import { protectionOf } from '@/data/security';
import { push } from '@/navigation';
import { type ApiResult, responseIsSuccess } from '@/net/http';
import { currentSession, refreshSignedInUser } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { whileLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import { askForPasskey } from '@/views/security/passkeys';
import type { VerificationItem } from './VerificationItem';
import { verifySecurity } from './verifySecurity';

/** What the codes for an action are sent for. */
const ACTIONS = {
  withdrawOnChain: { email: '10', mobile: '10' },
  withdrawInternal: { email: '19', mobile: '34' },
  card: { email: '70', mobile: '70' },
  addWithdrawAddress: { email: '13', mobile: '11' },
  deleteWithdrawAddress: { email: '12', mobile: '12' },
  editWithdrawAddress: { email: '1301', mobile: '1301' },
  redPacket: { email: '17', mobile: '17' },
} as const;

export type GuardedAction = keyof typeof ACTIONS;

/** Goes into the body of the request that it guards. */
export type SecurityProof = Readonly<Record<string, string | number>>;

type Send<T> = (proof: SecurityProof) => Promise<ApiResult<T>>;

/**
 * Guards a request that moves money or changes where it can go: the user proves who they are with a
 * passkey, or with a code of each factor that the account has.
 *
 *     const sent = await verifyAction('withdrawOnChain', (proof) => withdraw({ ...form, ...proof }));
 *
 * Answers what the exchange said when it agreed; null when it didn't, which the user has been told,
 * or when the user gave up.
 */
export async function verifyAction<T>(
  action: GuardedAction,
  send: Send<T>,
): Promise<ApiResult<T> | null> {
  await whileLoading(refreshSignedInUser());
  if (protectionOf(currentSession().user).hasPasskey) return verifyByPasskey(action, send);
  const choice = await push('/passkeyHomeScreen', { needToVerify: true });
  if (choice === 'verify') return verifyAction(action, send);
  return choice === 'otherWay' ? verifyByCodes(action, send) : null;
}

async function verifyByPasskey<T>(action: GuardedAction, send: Send<T>) {
  const proof = await askForPasskey(null, l10nTranslate('assets_passkeyOtherAuthMethod'));
  if (proof === null) return null;
  if (proof === 'otherWay') return verifyByCodes(action, send);
  const { token } = proof;
  const result = await whileLoading(send({ validateType: 2, token, passKeyToken: token }));
  if (responseIsSuccess(result)) return result;
  showToast(result.msg);
  return null;
}

async function verifyByCodes<T>(action: GuardedAction, send: Send<T>) {
  const { email, mobile, hasAuthenticator, checksMobile } = protectionOf(currentSession().user);
  if (!hasAuthenticator) {
    void offerAuthenticator();
    return null;
  }
  const purposes = ACTIONS[action];
  const items: VerificationItem[] = [];
  if (email) items.push({ type: 'email', account: email, operationType: purposes.email });
  if (checksMobile) {
    items.push({ type: 'mobile', account: mobile, operationType: purposes.mobile });
  }
  items.push({ type: 'google' });
  return verifySecurity({ items, submit: (codes) => send({ ...codes, validCodeType: 1 }) });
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
