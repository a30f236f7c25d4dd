import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';

interface Offer {
  readonly title?: string;
  readonly message: string;
  /** Where the missing one is set. */
  readonly location: '/googleVerification' | '/phoneVerification';
}

/** For whoever lacks a factor that the exchange wants to see. Texts are named by their keys. */
export async function offerFactor({ title, message, location }: Offer): Promise<void> {
  const agreed = await confirm({
    title: title && l10nTranslate(title),
    message: l10nTranslate(message),
    cancelText: l10nTranslate('common_cancel'),
    confirmText: l10nTranslate('security_link'),
    buttonLayout: 'horizontal',
  });
  if (agreed) void push(location);
}
