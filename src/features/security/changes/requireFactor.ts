import { hasVerificationMethod, type VerificationMethods } from '@/data/security';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';

interface LinkOffer {
  readonly title?: string;
  readonly message: string;
  /** Page where the missing factor can be linked. */
  readonly location: '/googleVerification' | '/phoneVerification';
}

/**
 * Returns whether the account has the factor that the exchange requires. If not, offers to link it.
 * `title` and `message` are text keys.
 */
export async function requireFactor(
  isLinked: (methods: VerificationMethods) => boolean,
  { title, message, location }: LinkOffer,
): Promise<boolean> {
  const hasFactor = await hasVerificationMethod(isLinked);
  if (hasFactor) return true;
  // It is unknown whether the account has the factor, and the user has seen the error.
  if (hasFactor === null) return false;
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
