import { coinLabel, useAmountsHidden, useAmountText } from '@/data/assets/display';
import type { EarnPosition } from '@/data/earn';
import { formatDate } from '@/lib/dates';
import { useText } from '@/texts';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { SplitAmount } from '@/views/assets';
import { earnAmount } from '@/views/earn';
import { earnRate } from '../products/earnRate';

const STATES = {
  HOLDING: 'assets_positionCalculationInProgress',
  REDEEMED: 'assets_positionRedeemed',
};

export function PositionFigures({ position }: { readonly position: EarnPosition }) {
  const t = useText();
  const hide = useAmountText();
  const isHidden = useAmountsHidden();
  const { symbol, settleSymbol, status, principalReleaseTime } = position;
  const income = (amount: string | null) =>
    hide(`${earnAmount(amount)} ${coinLabel(settleSymbol)}`);
  const colour = isHidden ? '' : 'text-rise';
  return (
    <section className="space-y-3 border-b px-4 pt-3 pb-5">
      <div className="space-y-1 pb-2">
        <p className="flex">
          <SplitAmount text={hide(earnAmount(position.totalAmount))} />
        </p>
        <p className="text-12 text-secondary">
          {t('assets_positionDetailTotalAmount')} ({coinLabel(symbol)})
        </p>
      </div>
      <LabelFigure label={t('assets_productName')} value={position.productName} wraps />
      <LabelFigure
        label={t('assets_accumulatedEarnings')}
        value={income(position.cumulativeIncome)}
        valueClassName={colour}
      />
      <LabelFigure label={t('assets_yesterdayEarnings')} value={income(position.yesterdayIncome)} />
      <LabelFigure
        label={t('assets_expectedAnnualizedReturn')}
        value={earnRate(position.annualRate)}
      />
      {principalReleaseTime && (
        <LabelFigure
          label={t('assets_subscribeEarningsPaymentDate')}
          value={formatDate(principalReleaseTime, 'yyyy-MM-dd HH:mm')}
        />
      )}
      {position.autoReinvest && (
        <LabelFigure label={t('assets_autoReinvest')} value={t('earn_reinvests')} />
      )}
      <LabelFigure
        // Elsewhere it stands within a sentence.
        label={<span className="inline-block first-letter:uppercase">{t('assets_state')}</span>}
        value={status && t(STATES[status])}
      />
    </section>
  );
}
