import { formatDecimal } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';
import { showTip } from '@/ui-kit/TipSheet/showTip';

/** Formats a drawdown in percent, with all its decimals. */
export const drawdownText = (drawdown: string | null) =>
  drawdown === null ? '--' : `${formatDecimal(drawdown, 8, { trimZeros: true })}%`;

export const explainDrawdown = () =>
  showTip({
    title: l10nTranslate('trade_maxDrawdown'),
    message: l10nTranslate('trade_maxDrawdownTips'),
  });
