import { type Protection, protectionOf } from '@/data/security';
import { push } from '@/navigation';
import { currentSession, isCurrent, refreshSignedInUser } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';

interface Offer {
  readonly title?: string;
  readonly message: string;
  /** Where the missing one is set. */
  readonly location: '/googleVerification' | '/phoneVerification';
}

/**
 * Whether the account has a factor that the exchange wants to see. Who lacks it is led to link it: not who
 * has just done that, though his record hasn't come yet. Texts are named by their keys.
 */
export async function requireFactor(
  isThere: (protection: Protection) => boolean,
  { title, message, location }: Offer,
): Promise<boolean> {
  const session = currentSession();
  const has = () => isThere(protectionOf(currentSession().user));
  if (has()) return true;
  await whileLoading(refreshSignedInUser());
  if (!isCurrent(session)) return false;
  if (has()) return true;
  const agreed = await confirm({
    title: title && l10nTranslate(title),
    message: l10nTranslate(message),
    cancelText: l10nTranslate('common_cancel'),
    confirmText: l10nTranslate('security_link'),
    buttonLayout: 'horizontal',
  });
  if (agreed) void push(location);
  return false;
}
