import { hasFactor, type Protection } from '@/data/security';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';

interface Offer {
  readonly title?: string;
  readonly message: string;
  /** Where the missing one is set. */
  readonly location: '/googleVerification' | '/phoneVerification';
}

/**
 * Whether the account has a factor that the exchange wants to see. Who lacks it is led to link it. Texts are
 * named by their keys.
 */
export async function requireFactor(
  isLinked: (protection: Protection) => boolean,
  { title, message, location }: Offer,
): Promise<boolean> {
  const has = await hasFactor(isLinked);
  if (has !== false) return has ?? false;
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
