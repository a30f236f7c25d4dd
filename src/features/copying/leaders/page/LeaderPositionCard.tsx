/*
 * Draws an open position of a lead trader as an expandable card. Amounts arrive as text, are
 * parsed to decimals and formatted with the rules of the contract, and the finished texts are used
 * for display, for choosing colours and for sharing. The frame shows the main figures and reports
 * taps to expand or share, while this component holds the expanded state and supplies the details.
 */
import { useState } from 'react';
import type { LeaderPosition } from '@/data/copying/leaders';
import { useSymbol } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import { whenKnown } from '@/lib/futures';
import { useText } from '@/texts';
import { Divider } from '@/ui-kit/Divider/Divider';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { LabelledValueGrid } from '@/ui-kit/LabelledValue/LabelledValueGrid';
import { signedValueColour } from '@/ui-kit/theme/priceColours';
import {
  contractFormatters,
  explainRealisedProfit,
  PositionFrame,
  sharePosition,
  signedPercentText,
} from '@/views/futures';

interface LeaderPositionCardProps {
  readonly position: LeaderPosition;
  /** Placeholder for figures that the exchange doesn't send. */
  readonly missing: string;
}

export function LeaderPositionCard({ position, missing }: LeaderPositionCardProps) {
  const t = useText();
  // Kept per card, so expanding one leaves the others as they are. It starts collapsed whenever
  // the card is mounted.
  const [isExpanded, setExpanded] = useState(false);
  const { symbol, side, leverageLevel, positionType } = position;
  const contract = useSymbol('future', symbol);
  // The contract can be undefined. The empty texts then leave the parentheses in the labels empty
  // instead of printing "undefined" there.
  const [base, quote] = [contract?.base ?? '', contract?.quote ?? ''];
  // Receives the placeholder too, so that an amount that can't be parsed is handled by the
  // formatters and not at each place of use.
  const format = contractFormatters(contract, missing);
  const signed = (amount: string | null) => format.signedMoney(tryParseDecimal(amount));
  const price = (value: string | null) => format.price(tryParseDecimal(value));
  const rate = tryParseDecimal(position.yieldRate);
  // A parsed rate is an object and therefore truthy even at zero, so a return of zero is shown as
  // a percentage. Only a rate that couldn't be parsed gets the placeholder.
  const roi = rate ? signedPercentText(rate, 'floor') : missing;
  const profit = signed(position.unRealizedAmount);
  const realised = signed(position.historyRealizedAmount);
  // Converts contracts to coins: 25 contracts with a multiplier of 0.01 make 0.25 coins. The
  // callback calls times() without checking for null, so it relies on whenKnown() to run it only
  // with both values present.
  const size = whenKnown(
    { contracts: tryParseDecimal(position.volume), size: tryParseDecimal(position.multiplier) },
    (values) => values.contracts.times(values.size),
  );
  // The figure labelled as the mark price is read from indexPrice. Both prices are formatted once
  // because the card shows them and the shared picture repeats them.
  const [openPrice, markPrice] = [price(position.openPrice), price(position.indexPrice)];
  // Hands over the same formatted texts that the card displays, so a shared position can't differ
  // from the card in rounding or placeholders.
  const share = () =>
    sharePosition({
      symbol,
      isLong: side === 'BUY',
      leverage: leverageLevel,
      coin: quote,
      isOpen: true,
      roi,
      profit,
      openPrice,
      price: markPrice,
    });
  // The row for the realised profit spreads the position and adds marginCoin and
  // profitRealizedAmount, because the explanation expects the coin and the amount under those
  // names, while the position has the amount as historyRealizedAmount.
  return (
    <PositionFrame
      symbol={symbol}
      buys={side === 'BUY'}
      marginMode={positionType}
      leverage={leverageLevel}
      price={<span className="font-bold text-14 tabular-nums">{markPrice}</span>}
      profitLabel={`${t('trade_unPnl')} (${quote})`}
      profit={<bdi className={signedValueColour(profit)}>{profit}</bdi>}
      returnRate={<bdi className={signedValueColour(roi)}>{roi}</bdi>}
      onShare={share}
      isExpanded={isExpanded}
      onToggle={() => setExpanded(!isExpanded)}
    >
      <LabelledValueGrid
        columns={2}
        figures={[
          { label: `${t('trade_positionName')} (${base})`, value: format.coins(size) },
          {
            label: `${t('trade_margin')} (${quote})`,
            value: format.money(tryParseDecimal(position.openAmount)),
          },
          { label: t('trade_avgOpenPrice'), value: openPrice },
          { label: t('trade_markPrice'), value: markPrice },
        ]}
      />
      <Divider />
      <LabelledValue
        size="small"
        label={
          <DottedUnderlineText
            onClick={() =>
              explainRealisedProfit(
                {
                  ...position,
                  marginCoin: quote,
                  profitRealizedAmount: position.historyRealizedAmount,
                },
                { missing },
              )
            }
          >
            {`${t('trade_realizedPnl')} (${quote})`}
          </DottedUnderlineText>
        }
        value={realised}
        valueClassName={signedValueColour(realised)}
      />
    </PositionFrame>
  );
}
