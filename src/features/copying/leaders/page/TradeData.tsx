import { HIDDEN_AMOUNT } from '@/data/assets/display';
import type { LeaderStatistics } from '@/data/copying/leaders';
import { formatSlashedDate } from '@/lib/dates';
import { tryParseDecimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Divider } from '@/ui-kit/Divider/Divider';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { FigureGrid } from '@/ui-kit/LabelFigure/FigureGrid';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { showTip } from '@/ui-kit/TipSheet/showTip';
import { drawdownText } from '../../figures/drawdown';
import { signed } from '../../figures/signed';

interface TradeDataProps {
  /** Null when the exchange has none of him. */
  readonly statistics: LeaderStatistics | null;
  /** For what would tell how large his positions are, where that isn't told. */
  readonly missing: string;
}

/** What a lead trader has done in the chosen period. */
export function TradeData({ statistics, missing }: TradeDataProps) {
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
  const headline = (label: string, sent: string | null | undefined, unit = '') => {
    const { value, valueClassName } = signed(sent, { unit });
    return { label: t(label), value, valueClassName: `font-bold text-16 ${valueClassName}` };
  };
  return (
    <>
      <FigureGrid
        columns={2}
        figures={[
          headline('trade_totalPnl', statistics?.totalProfit),
          headline('trade_copyRoi', statistics?.totalYieldRate, '%'),
          headline('trade_copierPnl', statistics?.followerYieldRate),
          headline('assets_winRate', statistics?.winRate, '%'),
        ]}
      />
      <Divider className="my-3" />
      <Explained label="trade_totalLeadTradesTimes" value={statistics?.totalTrades} />
      <Explained
        label="trade_profitTimes"
        value={statistics?.profitableTrades}
        colour="text-rise"
      />
      <Explained label="trade_lossTimes" value={statistics?.lossTrades} colour="text-fall" />
      <Explained label="trade_maxDrawdown" value={drawdownText(maxDrawdown)} />
      <Explained
        label="trade_avgProfit"
        value={written(avgProfit) ?? missing}
        colour={avgProfit === null ? '' : 'text-rise'}
      />
      <Explained
        label="trade_avgLoss"
        value={written(avgLoss) ?? missing}
        colour={avgLoss === null ? '' : 'text-fall'}
      />
      <Explained
        label="trade_plRatio"
        value={written(profitLossRatio)}
        colour={ratioColour(profitLossRatio)}
      />
      <Explained
        label="trade_leadTimesForDay"
        value={carryDays && formatDecimal(carryDays, 2, { mode: 'round' })}
      />
      <Explained label="trade_aum" value={aum === null ? HIDDEN_AMOUNT : formatDecimal(aum, 2)} />
      <Divider className="my-3" />
      <LabelFigure label={t('trade_addCopyNum')} value={statistics?.newFollowers} />
      <LabelFigure label={t('trade_reduceCopyNum')} value={statistics?.exitFollowers} />
      <LabelFigure label={t('trade_circleTradeDays')} value={statistics?.periodTradeDays} />
      <LabelFigure
        label={t('trade_latestTradeTime')}
        value={latestTradeTime ? formatSlashedDate(latestTradeTime) : null}
      />
      <p className="mt-3 text-10 text-tertiary">{t('trade_traderTradeInfoTips')}</p>
    </>
  );
}

const MOST_PLACES = 8;

const written = (value: string | null) =>
  value && formatDecimal(value, MOST_PLACES, { trimZeros: true });

/** Who wins more than he loses stands above 1. */
function ratioColour(ratio: string | null): string {
  const value = tryParseDecimal(ratio);
  if (!value || value.isZero() || value.eq(1)) return '';
  return value.gt(1) ? 'text-rise' : 'text-fall';
}

interface ExplainedProps {
  /** The key of its name; its explanation has the same with "Tips". */
  readonly label: string;
  readonly value: string | number | null | undefined;
  readonly colour?: string;
}

function Explained({ label, value, colour }: ExplainedProps) {
  const t = useText();
  const title = t(label);
  const explain = () => showTip({ title, message: t(`${label}Tips`) });
  return (
    <LabelFigure
      label={<DottedUnderlineText onClick={explain}>{title}</DottedUnderlineText>}
      value={value}
      valueClassName={value == null ? '' : colour}
    />
  );
}
