import { Share2 } from 'lucide-react';
import type { ClosedPosition } from '@/data/futures/records';
import { useSymbol } from '@/data/markets';
import { formatSlashedDate } from '@/lib/dates';
import { tryParseDecimal } from '@/lib/decimal';
import { useText } from '@/texts';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { LabelledValueGrid } from '@/ui-kit/LabelledValue/LabelledValueGrid';
import { signedValueColour } from '@/ui-kit/theme/priceColours';
import { contractFormatters, signedPercentText } from '../labels/contractFormatters';
import { explainRealisedProfit } from '../positions/explainRealisedProfit';
import { sharePosition } from '../poster/sharePosition';
import { closedContractsToCoins, closedPositionReturn } from './closedPositionReturn';
import { RecordCard } from './RecordCard';

interface ClosedPositionCardProps {
  readonly position: ClosedPosition;
  /** Text for unknown figures, such as those that a lead trader hides. */
  readonly missing?: string;
  /**
   * Whether the record is from copy trading, where `volume` is the largest size of the position.
   */
  readonly isFromCopyTrading?: boolean;
}

/** Result of a position that was closed completely or in part. */
export function ClosedPositionCard({
  position,
  missing,
  isFromCopyTrading = false,
}: ClosedPositionCardProps) {
  const t = useText();
  const symbol = position.contractOtherName || '--';
  const contract = useSymbol('future', symbol);
  const { price, coins, signedMoney } = contractFormatters(contract, missing);
  const { side, status, historyRealizedAmount, leverageLevel } = position;
  const [base, quote] = [contract?.base ?? '', contract?.quote ?? ''];
  const coinsText = (contracts: string | null) =>
    coins(closedContractsToCoins(position, contracts));
  const profit = signedMoney(tryParseDecimal(historyRealizedAmount));
  const rate = closedPositionReturn(position);
  const roi = rate || !missing ? signedPercentText(rate) : missing;
  const [openPrice, closePrice] = [position.openEndPrice, position.closePrice].map((value) =>
    price(tryParseDecimal(value)),
  ) as [string, string];

  const explain = () =>
    explainRealisedProfit(
      { ...position, symbol, marginCoin: quote, profitRealizedAmount: historyRealizedAmount },
      {
        title: t('trade_positionPnlDetails'),
        explanation: t('trade_positionPnLDesc'),
        missing,
      },
    );
  const share = () =>
    sharePosition({
      symbol,
      isLong: side === 'BUY',
      leverage: leverageLevel,
      coin: quote,
      isOpen: false,
      roi,
      profit,
      openPrice,
      price: closePrice,
    });

  return (
    <RecordCard
      symbol={symbol}
      {...(side && { buys: side === 'BUY' })}
      marginMode={position.positionType}
      splitMode={position.mergeSplitMode}
      leverage={leverageLevel}
      state={
        <span className="flex items-center gap-2">
          {side && (
            <IconButton
              icon={Share2}
              size="small"
              label={t('trade_share')}
              onClick={share}
              className="text-tertiary"
            />
          )}
          {t(status === 0 ? 'trade_closeContractAll' : 'trade_partlyClosed')}
        </span>
      }
    >
      <LabelledValueGrid
        columns={2}
        figures={[
          {
            id: 'profit',
            label: (
              <DottedUnderlineText onClick={explain}>
                {`${t('trade_historyPositionProfit')} (${quote})`}
              </DottedUnderlineText>
            ),
            value: profit,
            valueClassName: `font-bold text-16 ${signedValueColour(profit)}`,
          },
          {
            label: t('trade_roi'),
            value: roi,
            valueClassName: `font-bold text-16 ${signedValueColour(roi)}`,
          },
          { label: `${t('trade_historyPositionOpenPrice')} (${quote})`, value: openPrice },
          { label: `${t('trade_historyPositionClosePrice')} (${quote})`, value: closePrice },
          {
            label: isFromCopyTrading
              ? t('trade_copyMaxPositionSize', { num: ` (${base})` })
              : `${t('trade_historyPositionQuantity')} (${base})`,
            value: coinsText(position.volume),
          },
          {
            label: `${t('trade_historyPositionCloseQuantity')} (${base})`,
            value: coinsText(position.closeVolume ?? (isFromCopyTrading ? null : position.volume)),
          },
          { label: t('trade_historyPositionOpenTime'), value: formatSlashedDate(position.ctime) },
          { label: t('trade_closeoutTime'), value: formatSlashedDate(position.mtime) },
        ]}
      />
    </RecordCard>
  );
}
