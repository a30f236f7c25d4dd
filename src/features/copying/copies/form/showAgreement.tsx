import { l10nTranslate } from '@/texts';
import { showTip } from '@/ui-kit/TipSheet/showTip';

/** Shows the agreement that users accept before they copy a lead trader. */
export const showAgreement = () =>
  showTip({
    title: l10nTranslate('trade_copyAgreement'),
    message: l10nTranslate('trade_copyAgreementContent'),
    confirmText: l10nTranslate('trade_iHaveRead'),
  });
