import { l10nTranslate } from '@/texts';
import { showTip } from '@/ui-kit/TipSheet/showTip';

export const explainDrawdown = () =>
  showTip({
    title: l10nTranslate('trade_maxDrawdown'),
    message: l10nTranslate('trade_maxDrawdownTips'),
  });
