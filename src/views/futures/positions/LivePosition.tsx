/*
 * Fills the general position card with the data of one open position. Expansion state, toggle
 * handler and details are passed through untouched, so the caller owns them. The price, profit and
 * return rate are handed over as elements that update themselves, which is why this component
 * doesn't read any prices.
 */
import type { ReactNode } from 'react';
import type { FuturesPosition } from '@/data/futures/account';
import type { RoundingMode } from '@/lib/decimal';
import { useText } from '@/texts';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { shareOpenPosition } from '../poster/sharePosition';
import { AdlIndicator } from './AdlIndicator';
import { choosePriceBasis } from './choosePriceBasis';
import { MarkPriceWithChange, ReturnRate, UnrealisedProfit } from './LiveFigures';
import { PositionFrame } from './PositionFrame';

interface LivePositionProps {
  readonly position: FuturesPosition;
  readonly isExpanded: boolean;
  /**
   * Together with `isExpanded` and `children` this reaches `PositionFrame` through the rest props.
   */
  readonly onToggle: () => void;
  /** Rounding of the return rate. */
  readonly rounding?: RoundingMode;
  readonly children: ReactNode;
}

/**
 * Open position in any of the user's accounts, such as copy trading. Its profit follows the price.
 */
export function LivePosition({ position, rounding, ...frame }: LivePositionProps) {
  const t = useText();
  // Null leaves the indicator out altogether, whereas a level of 0 would still show it with five
  // unlit bars. The same `rounding` goes to the displayed return rate and to sharing, so both
  // start from the same choice.
  const { adlLevel } = position;
  return (
    <PositionFrame
      {...frame}
      symbol={position.symbol}
      buys={position.orderSide === 'BUY'}
      marginMode={position.positionType}
      splitMode={position.mergeSplitMode}
      leverage={position.leverageLevel}
      price={
        <>
          <MarkPriceWithChange position={position} />
          {adlLevel !== null && <AdlIndicator level={adlLevel} />}
        </>
      }
      profitLabel={
        <DottedUnderlineText onClick={choosePriceBasis}>
          {`${t('trade_unPnl')} (${position.marginCoin})`}
        </DottedUnderlineText>
      }
      profit={<UnrealisedProfit position={position} />}
      returnRate={<ReturnRate position={position} rounding={rounding} />}
      onShare={() => shareOpenPosition(position, rounding)}
    />
  );
}
