/*
 * Shows an account's profit for today as an approximate fiat value and a rate, side by side. A tap
 * on the label explains the term in a dialog, while a tap on the figures opens the profit page for
 * the same account. Both figures pass through the same mask and share one colour.
 */
import { ChevronRight } from 'lucide-react';
import { useAmountMask, useAmountsHidden, useFiatValue } from '@/data/assets/display';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { gainColour, gainRateText } from '@/views/assets';

interface TodayGainProps {
  /**
   * Also passed to the profit page as its `type`.
   */
  readonly account: 'spot' | 'futures';
  /** In USDT. */
  readonly profit: string | null;
  /** In percent. */
  readonly rate: string | null;
}

/** Profit of an account since midnight. A tap on the amount opens the profit page. */
export function TodayGain({ account, profit, rate }: TodayGainProps) {
  const t = useText();
  const maskAmount = useAmountMask();
  const worth = useFiatValue(profit, 'USDT', 2);
  // Hidden amounts get no colour, since it would still give away whether the account gained or
  // lost. The hook is called before the choice, so it runs on each render.
  const colour = useAmountsHidden() ? '' : gainColour(profit);
  const explain = () =>
    confirm({
      title: t('assets_todayPnl'),
      message: t('assets_todayRemind'),
      messageAlign: 'start',
      confirmText: t('assets_gotIt'),
    });
  return (
    <div className="flex flex-wrap items-center gap-x-2 text-12 text-secondary">
      <DottedUnderlineText onClick={explain}>{t('assets_todayPnl')}</DottedUnderlineText>
      <PressableSurface
        onClick={() => push('/assetTradeSummaryScreen', { type: account })}
        aria-label={t('assets_pnlAnalysis')}
        className="touch-target flex items-center gap-2 rounded font-medium tabular-nums"
      >
        <bdi className={colour}>{maskAmount(`≈ ${worth}`)}</bdi>
        <bdi className={colour}>{maskAmount(gainRateText(rate))}</bdi>
        <Icon icon={ChevronRight} size={16} className="text-tertiary" />
      </PressableSurface>
    </div>
  );
}
