import { type FuturesPosition, holdingOf } from '@/data/futures/account';
import { findSymbol } from '@/data/markets';
import { l10nTranslate } from '@/texts';
import { contractFigures } from './contractFigures';
import { sideWord } from './positionWords';

/** For questions. Enough to tell it from others of the same contract: "BTCUSDT Long 20X, 0.4 BTC". */
export function positionName(position: FuturesPosition): string {
  const { symbol, orderSide, leverageLevel } = position;
  const contract = findSymbol('future', symbol);
  const size = contractFigures(contract).coins(holdingOf(position, contract).quantity ?? null);
  const side = l10nTranslate(sideWord({ buys: orderSide === 'BUY' }));
  return l10nTranslate('trade_positionInWords', {
    symbol,
    side,
    leverage: leverageLevel ?? '--',
    // Questions are longer than a line: none ends between a number and its coin.
    size: `${size}\u00a0${contract?.base ?? ''}`.trim(),
  });
}
