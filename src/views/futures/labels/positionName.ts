import { type FuturesPosition, holdingOf } from '@/data/futures/account';
import { findSymbol } from '@/data/markets';
import { l10nTranslate } from '@/texts';
import { contractFormatters } from './contractFormatters';
import { positionSideLabel } from './positionLabels';

/**
 * Formats a position for dialogs, so that it can't be confused with others of the same contract:
 * "BTCUSDT Long 20X, 0.4 BTC".
 */
export function positionName(position: FuturesPosition): string {
  const { symbol, orderSide, leverageLevel } = position;
  const contract = findSymbol('future', symbol);
  const size = contractFormatters(contract).coins(holdingOf(position, contract).quantity ?? null);
  const side = l10nTranslate(positionSideLabel({ buys: orderSide === 'BUY' }));
  return l10nTranslate('trade_positionInWords', {
    symbol,
    side,
    leverage: leverageLevel ?? '--',
    // A non-breaking space keeps the number and its coin on the same line.
    size: `${size}\u00a0${contract?.base ?? ''}`.trim(),
  });
}
