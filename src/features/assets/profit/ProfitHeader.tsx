/*
 * Shows an account's value above three columns of profit. `ProfitHeader` assigns the statistics to
 * the columns, and `Gain` turns each pair of amount and rate into masked, coloured text, so that
 * the columns treat hidden amounts alike. Only the label of today's profit can be pressed, which
 * opens the tip about its calculation.
 */
import { useAmountMask, useAmountsHidden } from '@/data/assets/display';
import { useText } from '@/texts';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { showTip } from '@/ui-kit/TipSheet/showTip';
import { AccountHeader, gainColour, gainRateText, gainText } from '@/views/assets';
import type { ProfitStats } from './profitQueries';

interface ProfitHeaderProps {
  readonly title: string;
  /** Explains how today's profit is calculated. */
  readonly tip: string;
  readonly stats: ProfitStats;
}

/** Value of an account, and its profit today, in the last 7 days and in the last 30 days. */
export function ProfitHeader({ title, tip, stats }: ProfitHeaderProps) {
  const t = useText();
  const explain = () => showTip({ title: t('assets_todayPnl'), message: tip });
  return (
    <AccountHeader title={title} usdt={stats.usdtTotalBalance} btc={stats.btcTotalBalance}>
      <div className="grid grid-cols-3 gap-2 pt-4">
        <Gain
          label={
            <DottedUnderlineText onClick={explain}>{t('assets_todayPnl')}</DottedUnderlineText>
          }
          gain={stats.todayProfitLoss}
          rate={stats.todayProfitLossRate}
        />
        <Gain
          label={t('assets_pnl7day')}
          gain={stats.sevenDayProfitLoss}
          rate={stats.sevenDayProfitRate}
        />
        <Gain
          label={t('assets_pnl30day')}
          gain={stats.thirtyDayProfitLoss}
          rate={stats.thirtyDayProfitRate}
        />
      </div>
    </AccountHeader>
  );
}

interface GainProps {
  /**
   * A node instead of a string, because the label for today is a pressable element.
   */
  readonly label: React.ReactNode;
  readonly gain: string | null;
  readonly rate: string | null;
}

/**
 * Shows the rate above the amount. Null is passed on to the text and colour helpers, so this
 * component needs no case of its own for it.
 */
function Gain({ label, gain, rate }: GainProps) {
  const maskAmount = useAmountMask();
  // Both lines take their colour from the amount, so the rate can't show a different one. Hidden
  // amounts get no colour, as it would still tell whether the account gained or lost.
  const colour = useAmountsHidden() ? '' : gainColour(gain);
  return (
    <dl className="flex min-w-0 flex-col gap-1 tabular-nums">
      <dt className="text-12 text-secondary">{label}</dt>
      <dd className={`flex min-w-0 font-bold text-16 ${colour}`}>
        <ShrinkText>{maskAmount(gainRateText(rate))}</ShrinkText>
      </dd>
      <dd className={`flex min-w-0 text-12 ${colour}`}>
        <ShrinkText>
          <bdi>{maskAmount(gainText(gain, ' USDT'))}</bdi>
        </ShrinkText>
      </dd>
    </dl>
  );
}
