/*
 * Shows the fee and the arriving amount above the send button. With `canSwitch` it also offers
 * another sum to withdraw, labelled with what would arrive, and applies it through `sum.switchTo`
 * after the user agrees.
 */
import { ArrowLeftRight } from 'lucide-react';
import { useCoinLabel } from '@/data/assets/display';
import { toDecimalOrZero } from '@/lib/decimal';
import { arrivingAmount } from '@/lib/withdrawals';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Icon } from '@/ui-kit/Icon';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { amountText } from './amountText';
import { askToSwitch } from './askToSwitch';
import type { Sum } from './useSum';

interface SumFooterProps {
  coin: string;
  sum: Sum;
  /** Lets the user type what shall arrive. */
  canSwitch?: boolean;
  /** Undefined while something is missing. */
  onSend: (() => void) | undefined;
}

/** What it costs, what arrives, and the way on. */
export function SumFooter({ coin, sum, canSwitch = false, onSend }: SumFooterProps) {
  const t = useText();
  const unit = useCoinLabel(coin);
  const { terms, arriving, most } = sum;
  // The offer needs a known `most` that covers it: with 10 possible, a switched sum of 10 passes
  // and 10.1 doesn't.
  const switched = sum.switched && most?.gte(sum.switched) ? sum.switched : null;
  // Null disables the switch, and its styling then hides it without giving up its space, so the
  // footer doesn't jump.
  const arrivesThen = switched ? arrivingAmount(toDecimalOrZero(switched), terms) : null;
  async function switchNow() {
    if (!switched || !arrivesThen || !terms.fee) return;
    // The question and the switch use the same values from the moment of the press, so the sum
    // that is set is the one the user agreed to.
    const change = { amount: switched, arriving: arrivesThen, fee: terms.fee, unit };
    if (await askToSwitch(change)) sum.switchTo(switched);
  }
  return (
    <footer className="shrink-0 border-t bg-page supports-[animation-timeline:scroll()]:border-t-0 px-4 pt-2 pb-[max(16px,var(--inset-bottom))]">
      <LabelFigure label={t('assets_dwNetworkFee')} value={amountText(terms.fee, unit)} />
      <LabelFigure
        size="large"
        label={t('assets_dwActualArrival')}
        value={amountText(arriving, unit)}
      />
      {canSwitch && (
        <PressableSurface
          onClick={switchNow}
          disabled={!arrivesThen}
          className="touch-target ms-auto flex min-h-6 items-center gap-1.5 rounded text-12 text-secondary disabled:invisible"
        >
          {t('assets_changeToRealAmount')}
          <bdi className="tabular-nums">{amountText(arrivesThen, unit)}</bdi>
          <Icon icon={ArrowLeftRight} size={14} />
        </PressableSurface>
      )}
      <Button label={t('assets_dwWithdraw')} onClick={onSend} className="mt-2" />
    </footer>
  );
}
