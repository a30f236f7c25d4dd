import { ShieldAlert } from 'lucide-react';
import { hasFactor, protectionOf } from '@/data/security';
import { withinTime } from '@/lib/withinTime';
import { push } from '@/navigation';
import { currentSession, refreshSignedInUser } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { askForPasskey } from '@/views/security/passkeys';
import type { Proof, SendProven } from '@/views/sending';
import { askForCodes } from './askForCodes';
import type { VerificationItem } from './VerificationItem';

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

/** What has yet to happen while the user proves who they are: the keys of its names. */
const WAITING: Readonly<Record<GuardedAction, string>> = {
  withdrawOnChain: 'verification_withdrawalWaits',
  withdrawInternal: 'verification_withdrawalWaits',
  card: 'verification_cardWaits',
  addWithdrawAddress: 'verification_addressWaits',
  deleteWithdrawAddress: 'verification_addressWaits',
  editWithdrawAddress: 'verification_addressWaits',
  redPacket: 'verification_redPacketWaits',
};

/** What was known of the user before does, where the exchange doesn't say what holds now. */
const PATIENCE_MS = 3_000;

/**
 * The proof for what moves money or changes where it can go: a passkey, or a code of each factor that
 * the account has.
 *
 *     sendAndTell({ ...withdrawal, proof: proveFor('withdrawOnChain') });
 */
export const proveFor =
  (action: GuardedAction): Proof =>
  async (send) => {
    await whileLoading(withinTime(refreshSignedInUser(), PATIENCE_MS).catch(() => {}));
    if (protectionOf(currentSession().user).hasPasskey) return proveByPasskey(action, send);
    const choice = await push('/passkeyHomeScreen', {
      needToVerify: true,
      reason: [WAITING[action], 'verification_proveFirst']
        .map((key) => l10nTranslate(key))
        .join(' ')
        // Chinese has no space there.
        .replace('。 ', '。'),
    });
    if (choice === 'verify') await proveFor(action)(send);
    if (choice === 'otherWay') await proveByCodes(action, send);
  };

async function proveByPasskey(action: GuardedAction, send: SendProven) {
  const proof = await askForPasskey(null, l10nTranslate('assets_passkeyOtherAuthMethod'));
  if (proof === null) return;
  if (proof === 'otherWay') return proveByCodes(action, send);
  const { token } = proof;
  await send({ validateType: 2, token, passKeyToken: token });
}

async function proveByCodes(action: GuardedAction, send: SendProven) {
  const has = await hasFactor(({ hasAuthenticator }) => hasAuthenticator);
  if (!has) return has === false ? void offerAuthenticator() : undefined;
  const { email, mobile, checksMobile } = protectionOf(currentSession().user);
  const purposes = ACTIONS[action];
  const items: VerificationItem[] = [];
  if (email) items.push({ type: 'email', account: email, operationType: purposes.email });
  if (checksMobile) {
    items.push({ type: 'mobile', account: mobile, operationType: purposes.mobile });
  }
  items.push({ type: 'google' });
  await askForCodes({
    items,
    submit: (codes) => send({ ...codes, validCodeType: 1 }, true),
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
