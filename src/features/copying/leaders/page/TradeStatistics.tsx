import { HIDDEN_AMOUNT } from '@/data/assets/display';
import type { LeaderStatistics } from '@/data/copying/leaders';
import { formatSlashedDate } from '@/lib/dates';
import { tryParseDecimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Divider } from '@/ui-kit/Divider/Divider';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { LabelledValueGrid } from '@/ui-kit/LabelledValue/LabelledValueGrid';
import { showTip } from '@/ui-kit/TipSheet/showTip';
import { drawdownText } from '../../figures/drawdown';
import { signedValueProps } from '../../figures/signedValueProps';

interface TradeStatisticsProps {
  /** Null if the exchange has no statistics for this lead trader. */
  readonly statistics: LeaderStatistics | null;
  /** Placeholder for average profit and loss, which are hidden together with the position sizes. */
  readonly missing: string;
}

/** Statistics of a lead trader for one period. */
export function TradeStatistics({ statistics, missing }: TradeStatisticsProps) {
  const t = useText();
  const {
    avgProfit = null,
    avgLoss = null,
    profitLossRatio = null,
    maxDrawdown = null,
    carryDays = null,
    aum = null,
    latestTradeTime = null,
  } = statistics ?? {};
  const headline = (label: string, figure: string | null | undefined, unit = '') => {
    const { value, valueClassName } = signedValueProps(figure, { unit });
    return { label: t(label), value, valueClassName: `font-bold text-16 ${valueClassName}` };
  };
  return (
    <>
      <LabelledValueGrid
        columns={2}
        figures={[
          headline('trade_totalPnl', statistics?.totalProfit),
          headline('trade_copyRoi', statistics?.totalYieldRate, '%'),
          // In spite of its name, `followerYieldRate` is an amount in USDT.
          headline('trade_copierPnl', statistics?.followerYieldRate),
          headline('assets_winRate', statistics?.winRate, '%'),
        ]}
      />
      <Divider className="my-3" />
      <ExplainedFigure label="trade_totalLeadTradesTimes" value={statistics?.totalTrades} />
      <ExplainedFigure
        label="trade_profitTimes"
        value={statistics?.profitableTrades}
        colour="text-rise"
      />
      <ExplainedFigure label="trade_lossTimes" value={statistics?.lossTrades} colour="text-fall" />
      <ExplainedFigure label="trade_maxDrawdown" value={drawdownText(maxDrawdown)} />
      <ExplainedFigure
        label="trade_avgProfit"
        value={formatFigure(avgProfit) ?? missing}
        colour={avgProfit === null ? '' : 'text-rise'}
      />
      <ExplainedFigure
        label="trade_avgLoss"
        value={formatFigure(avgLoss) ?? missing}
        colour={avgLoss === null ? '' : 'text-fall'}
      />
      <ExplainedFigure
        label="trade_plRatio"
        value={formatFigure(profitLossRatio)}
        colour={ratioColour(profitLossRatio)}
      />
      <ExplainedFigure
        label="trade_leadTimesForDay"
        value={carryDays && formatDecimal(carryDays, 2, { mode: 'round' })}
      />
      <ExplainedFigure
        label="trade_aum"
        value={aum === null ? HIDDEN_AMOUNT : formatDecimal(aum, 2)}
      />
      <Divider className="my-3" />
      <LabelledValue label={t('trade_addCopyNum')} value={statistics?.newFollowers} />
      <LabelledValue label={t('trade_reduceCopyNum')} value={statistics?.exitFollowers} />
      <LabelledValue label={t('trade_circleTradeDays')} value={statistics?.periodTradeDays} />
      <LabelledValue
        label={t('trade_latestTradeTime')}
        value={latestTradeTime ? formatSlashedDate(latestTradeTime) : null}
      />
      <p className="mt-3 text-10 text-tertiary">{t('trade_traderTradeInfoTips')}</p>
    </>
  );
}

const MAX_DECIMALS = 8;

const formatFigure = (value: string | null) =>
  value && formatDecimal(value, MAX_DECIMALS, { trimZeros: true });

/** Returns the colour of a profit-loss ratio. Above 1, profits are higher than losses. */
function ratioColour(ratio: string | null): string {
  const value = tryParseDecimal(ratio);
  if (!value || value.isZero() || value.eq(1)) return '';
  return value.gt(1) ? 'text-rise' : 'text-fall';
}

interface ExplainedFigureProps {
  /** Text key of the label. With "Tips" appended, it is the key of the explanation. */
  readonly label: string;
  readonly value: string | number | null | undefined;
  readonly colour?: string;
}

function ExplainedFigure({ label, value, colour }: ExplainedFigureProps) {
  const t = useText();
  const title = t(label);
  const explain = () => showTip({ title, message: t(`${label}Tips`) });
  return (
    <LabelledValue
      label={<DottedUnderlineText onClick={explain}>{title}</DottedUnderlineText>}
      value={value}
      valueClassName={value == null ? '' : colour}
    />
  );
}
