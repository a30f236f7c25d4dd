import { Fingerprint, KeyRound, type LucideIcon, ShieldAlert } from 'lucide-react';
import { hasVerificationMethod, securityLevelOf } from '@/data/security';
import { push } from '@/navigation';
import { currentSession, isCurrentSession } from '@/session';
import { l10nTranslate, useText } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';

const hasStrongMethod = () =>
  hasVerificationMethod((methods) => securityLevelOf(methods) !== 'low');

const METHODS: readonly (readonly [LucideIcon, string])[] = [
  [Fingerprint, 'assets_withdrawSecurityPasskey'],
  [KeyRound, 'assets_withdrawSecurityGoogle'],
];

/** Text keys of the message for withdrawals. */
const WITHDRAWAL_TEXTS = {
  title: 'assets_withdrawSecurityTitle',
  tips: 'assets_withdrawSecurityVerificationTip',
};

/** Text keys of the message for actions other than withdrawals. */
export const SECURITY_TIP_TEXTS = {
  title: 'assets_securityTip',
  tips: 'assets_securityVerificationTip',
};

function VerificationTips({ tips }: { readonly tips: string }) {
  const t = useText();
  return (
    <div className="space-y-4">
      <p className="text-warning">{t(tips)}</p>
      {METHODS.map(([icon, name]) => (
        <p key={name} className="flex items-center gap-3 font-medium text-primary">
          <Icon icon={icon} size={22} className="text-accent" />
          {t(name)}
        </p>
      ))}
    </div>
  );
}

/**
 * Checks whether the user has a passkey or an authenticator app, which they need for verification.
 * If not, offers to set one up, before they fill in a form for nothing. Resolves to whether they
 * have one in the end.
 */
export async function ensureHasVerificationMethod({
  title,
  tips,
} = WITHDRAWAL_TEXTS): Promise<boolean> {
  const session = currentSession();
  const canVerify = await hasStrongMethod();
  // Null if loading the methods failed, which the user has already seen, or if the session has
  // ended.
  if (canVerify !== false) return canVerify ?? false;
  const agreed = await confirm({
    title: l10nTranslate(title),
    image: <Icon icon={ShieldAlert} size={60} className="text-warning" />,
    content: <VerificationTips tips={tips} />,
    confirmText: l10nTranslate('assets_withdrawSecurityGoSetting'),
    showClose: true,
  });
  if (!agreed) return false;
  await push('/securityHome');
  return isCurrentSession(session) && ((await hasStrongMethod()) ?? false);
}
