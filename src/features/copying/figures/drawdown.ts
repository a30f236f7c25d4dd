import { formatDecimal } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';
import { showTip } from '@/ui-kit/TipSheet/showTip';

/** As exact as it is told, in percent. */
export const drawdownText = (drawdown: string | null) =>
  drawdown === null ? '--' : `${formatDecimal(drawdown, 8, { trimZeros: true })}%`;

export const explainDrawdown = () =>
  showTip({
    title: l10nTranslate('trade_maxDrawdown'),
    message: l10nTranslate('trade_maxDrawdownTips'),
  });
