import { Info } from 'lucide-react';
import type { Contract } from '@/data/futures/account';
import {
  type BonusFunds,
  type OrderCost,
  paymentWithBonus,
  spendableAmount,
  usableBonus,
  usesBonus,
} from '@/data/futures/orders';
import { Decimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { serverNowMs } from '@/net/http';
import { useStoredSetting } from '@/platform/storage';
import { useText } from '@/texts';
import { Chip } from '@/ui-kit/Chip/Chip';
import { Icon } from '@/ui-kit/Icon';
import { LabelledValueGrid } from '@/ui-kit/LabelledValue/LabelledValueGrid';
import { createOrderFormatters } from '../form/createOrderFormatters';
import { remainingTimeText } from './remainingTimeText';

interface BonusPanelProps {
  readonly funds: BonusFunds;
  readonly cost: OrderCost;
  readonly contract: Contract;
}

const percentOf = (part: Decimal, whole: Decimal) =>
  formatDecimal(whole.gt(0) ? part.times(100).div(whole) : 0, 1);

/**
 * Shows how the bonus and the user's own money share the margin of an order, and lets the user
 * choose who pays.
 */
export function BonusPanel({ funds, cost, contract }: BonusPanelProps) {
  const t = useText();
  const isUsed = useStoredSetting(usesBonus);
  const { money } = createOrderFormatters(contract, t);
  const { isTrading, paysFees, own, bonus } = funds;
  const usableAmount = usableBonus(funds);
  const payment = isUsed
    ? paymentWithBonus(funds, cost)
    : { byBonus: new Decimal(0), own: cost.margin };
  const rule = !isUsed
    ? 'trade_trialLossFeeNote'
    : isTrading
      ? 'growth_tradingBonusRule'
      : paysFees
        ? 'growth_superTrialFundsRule'
        : 'trade_trialLossFeeNote';
  // The text for trading bonuses already mentions that positions are closed when the bonus ends.
  const closesPositions = isUsed && paysFees && !isTrading;
  return (
    <section className="space-y-3 rounded-xl border p-3">
      <div className="flex items-center justify-between gap-3 text-12">
        <h3 className="font-medium text-14">{t('trade_trialMarginSource')}</h3>
        <span className="text-secondary">
          {t('trade_trialProportionLabel', {
            percent: isTrading
              ? formatDecimal(100, 1)
              : percentOf(usableAmount, spendableAmount(funds) ?? usableAmount),
          })}
        </span>
      </div>
      <div className="grid grid-cols-2 gap-2">
        <Chip
          label={t(isTrading ? 'growth_tradingBonus' : 'trade_trialBonusAndPrincipal')}
          selected={isUsed}
          onClick={() => usesBonus.set(true)}
        />
        <Chip
          label={t('trade_trialPrincipalOnlySource')}
          selected={!isUsed}
          onClick={() => usesBonus.set(false)}
        />
      </div>
      <LabelledValueGrid
        columns={2}
        figures={[
          { label: t('trade_trialPrincipal'), value: money(own) },
          { label: t('trade_trialAvailableAmount'), value: money(usableAmount) },
          { label: t('trade_trialPrincipalDeduct'), value: money(payment?.own ?? null) },
          { label: t('trade_trialInjectAmount'), value: money(payment?.byBonus ?? null) },
          {
            label: t('trade_trialProportionTitle'),
            value:
              payment &&
              t(
                'trade_trialProportionSplit',
                isUsed && cost.margin.gt(0)
                  ? {
                      trial: percentOf(payment.byBonus, cost.margin),
                      principal: percentOf(payment.own, cost.margin),
                    }
                  : { trial: '0', principal: '100' },
              ),
          },
          {
            label: t('trade_trialExpireCountdown'),
            value: remainingTimeText(bonus.expireAt, serverNowMs(), t),
          },
        ]}
      />
      <p className={`flex gap-1.5 text-11 ${payment ? 'text-tertiary' : 'text-warning'}`}>
        <Icon icon={Info} size={14} className="mt-px" />
        <span>
          {t(payment ? rule : 'growth_tradingBonusUnavailable')}
          {payment && closesPositions && (
            <span className="mt-1 block">{t('trade_trialFundsCloseAll')}</span>
          )}
        </span>
      </p>
    </section>
  );
}
