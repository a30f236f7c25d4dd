import { protectionOf } from '@/data/protection';
import { push } from '@/navigation';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';

async function offer(missing: string, location: '/googleVerification' | '/phoneVerification') {
  const agreed = await confirm({
    title: l10nTranslate(missing),
    message: l10nTranslate('security_passwordNeeds'),
    cancelText: l10nTranslate('common_cancel'),
    confirmText: l10nTranslate('security_link'),
    buttonLayout: 'horizontal',
  });
  if (agreed) void push(location);
}

/** The exchange wants both factors for it. Who lacks one is told which. */
export function openPasswordChange() {
  const { hasAuthenticator, mobile } = protectionOf(currentSession().user);
  if (!hasAuthenticator) {
    return offer('mine_secureGoogleVerificationBindTips', '/googleVerification');
  }
  if (!mobile) return offer('mine_securePhoneVerificationBindTips', '/phoneVerification');
  return push('/passwordUpdateScreen');
}
