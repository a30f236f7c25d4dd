import { MAX_PROFIT_SHARE } from '@/lib/copying';
import { l10nTranslate } from '@/texts';
import { showTip } from '@/ui-kit/TipSheet/showTip';

/** Shows the agreement that lead traders accept. */
export const showLeadAgreement = () =>
  showTip({
    title: l10nTranslate('trade_leadTraderAgreement'),
    message: l10nTranslate('trade_leadTraderAgreementContent', { max: MAX_PROFIT_SHARE }),
    confirmText: l10nTranslate('trade_iHaveRead'),
  });
