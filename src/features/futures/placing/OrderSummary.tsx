import { useState } from 'react';
import { orderConfirmations, useLatestContract } from '@/data/futures/account';
import { type FuturesOrderRequest, usesBonus } from '@/data/futures/orders';
import { tryParseDecimal } from '@/lib/decimal';
import type { Side } from '@/lib/futures';
import { useStoredSetting } from '@/platform/storage';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { useHasStoppedChanging } from '@/ui-kit/hooks/useHasStoppedChanging';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { SheetFooter } from '@/ui-kit/Sheet/SheetFooter';
import { showToast } from '@/ui-kit/Toast/showToast';
import { PositionTitleRow, triggerPassedText, triggerText } from '@/views/futures';
import { createOrderFormatters } from '../form/createOrderFormatters';
import { canClose, canHaveTargets, isAtMarket, type TargetForm } from '../form/FuturesOrderForm';
import {
  isOnlyClosing,
  type OrderConditions,
  type OrderPlan,
  opensMoreThanDisplayed,
} from '../form/orderPlan';
import { ReplacedTargetsWarning } from '../form/ReplacedTargetsWarning';
import { type PlannedForm, useSheetOrderPlans } from '../form/useFuturesOrderForm';
import { BonusPanel } from './BonusPanel';
import { FeeRow } from './FeeRow';
import { costOf, paymentProblem } from './orderPayment';
import { targetVolumeOf, timeInForceOf } from './orderRequest';
import { prepareOrder } from './prepareOrder';

interface OrderSummaryProps {
  /** Order form when the user tapped the button, with the settings at that time. */
  readonly tapped: PlannedForm;
  readonly buys: boolean;
  readonly onConfirm: (request: FuturesOrderRequest) => void;
  /**
   * Called if the order is no longer what the user has chosen: the settings or the position have
   * changed, the bonus has ended, or the price has passed the trigger price.
   */
  readonly onOutdated: () => void;
}

const TYPE_TEXTS = {
  limit: 'trade_limitOrder',
  market: 'trade_marketOrder',
  trigger: 'trade_trigger',
} as const;

/** Shows an order before it is sent, with all of its costs at current prices. */
export function OrderSummary({ tapped, buys, onConfirm, onOutdated }: OrderSummaryProps) {
  const t = useText();
  const { form } = tapped;
  // Some orders have to be confirmed even if the user has switched confirmations off. The checkbox
  // must not switch them on again.
  const [skipsNextTime, setSkipsNextTime] = useState(() => !orderConfirmations[form.type].get());
  const [isChoiceVisible, setChoiceVisible] = useState(false);
  const contract = useLatestContract(tapped.contract);
  const live = useSheetOrderPlans(contract, form, buys);
  // Confirmed order, which stays displayed while the sheet closes.
  const [confirmed, setConfirmed] = useState<PlannedForm | null>(null);
  const view = confirmed ?? live;
  const isBonusUsed = useStoredSetting(usesBonus);
  const { conditions, funds, trigger } = view;
  // Whether the user has had a bonus since the tap. It may load after the tap, and end before the
  // user confirms.
  const [hadFunds, setHadFunds] = useState(tapped.funds !== null);
  if (funds && !hadFunds) setHadFunds(true);
  // False for a moment after a bonus has appeared: until then, the sheet said that the user's own
  // money pays.
  const isPayerSettled = useHasStoppedChanging(funds ? 'bonus' : '') || !funds;
  const side = buys ? 'buy' : 'sell';
  const plan = view.plans?.[side];
  if (!conditions || !plan) return null;
  const tappedPlan = tapped.plans?.[side];
  const opens = plan.opens && !isOnlyClosing(plan);
  const format = createOrderFormatters(contract, t);
  const atMarket = isAtMarket(form);
  const targets = canHaveTargets(form) ? form.targets : null;
  const cost = plan.opens ? costOf(plan, conditions) : null;
  const usedFunds = cost && isBonusUsed ? funds : null;

  const problem = cost && paymentProblem({ cost, funds, isBonusUsed });
  // In one-way mode, trial funds are used without asking, as long as they can pay for the order.
  const isBonusAutomatic =
    conditions.config.positionModel === 'oneWay' && usedFunds?.isTrading === false;
  const needsChoice = cost !== null && funds !== null && (!isBonusAutomatic || problem !== null);
  // Keep the choice visible once displayed, so that the user can change it back.
  if (needsChoice && !isChoiceVisible) setChoiceVisible(true);

  const haveSettingsChanged = plan.opens
    ? conditions.config !== tapped.conditions?.config
    : !canClose(conditions.config);
  const hasBonusEnded = cost && isBonusUsed && hadFunds && !funds;

  const confirm = () => {
    const outdatedReason =
      (haveSettingsChanged && 'trade_settingsChangedMeanwhile') ||
      (hasBonusEnded && 'trade_bonusEnded') ||
      (tappedPlan && opensMoreThanDisplayed(tappedPlan, plan) && 'trade_positionChangedMeanwhile');
    if (outdatedReason) {
      showToast(t(outdatedReason));
      return onOutdated();
    }
    if (problem) {
      const available = format.shortMoney(funds?.own ?? null);
      return showToast(t(problem, { available }));
    }
    const order = prepareOrder(view, buys);
    if (!order) return;
    if (form.type === 'trigger' && trigger.isPassed) {
      showToast(triggerPassedText(contract, form.triggerPrice));
      return onOutdated();
    }
    setConfirmed(view);
    orderConfirmations[form.type].set(!skipsNextTime);
    onConfirm(order.request);
  };
  return (
    <div className="space-y-4">
      <PositionTitleRow
        symbol={contract.symbol}
        opens={opens}
        buys={plan.buys}
        marginMode={conditions.config.marginModel}
        splitMode={conditions.config.mergeSplitFlag}
        leverage={plan.leverage}
      />
      <div>
        <LabelledValue label={t('trade_delegateType')} value={t(TYPE_TEXTS[form.type])} />
        {form.type === 'trigger' && (
          <>
            <LabelledValue
              label={t('trade_triggerPrice')}
              value={triggerText(
                format.price(tryParseDecimal(form.triggerPrice)),
                trigger.direction,
                t,
              )}
            />
            <LabelledValue
              label={t('trade_triggerType')}
              value={t(atMarket ? 'trade_marketPrice' : 'trade_limitPrice')}
            />
          </>
        )}
        <LabelledValue
          label={t('trade_orderPrice')}
          value={atMarket ? t('trade_bestMarketPrice') : format.price(plan.price)}
        />
        {!atMarket && (
          <LabelledValue
            label={t('trade_advSet')}
            value={timeInForceOf(form, conditions.timeInForce)}
          />
        )}
        <LabelledValue
          label={t('trade_quantity')}
          value={format.coins(plan.quantity)}
          note={
            opens &&
            plan.closingQuantity?.gt(0) &&
            t('trade_closesAndOpens', {
              side: plan.side,
              closed: format.coins(plan.closingQuantity),
              opened: format.coins(plan.quantity?.minus(plan.closingQuantity) ?? null),
            })
          }
        />
        {plan.opens && (
          <>
            <LabelledValue label={t('trade_estDotMargin')} value={format.margin(plan.margin)} />
            <LabelledValue
              label={t('trade_forecastLiqPrice')}
              value={format.liquidation(usedFunds?.isTrading ? null : plan.liquidation)}
            />
          </>
        )}
        <FeeRow fee={plan.fee} contract={contract} takesCoupon={!usedFunds} />
        {targets && <TargetSummary targets={targets} conditions={conditions} plan={plan} />}
      </div>
      {cost && funds && isChoiceVisible && (
        <BonusPanel funds={funds} cost={cost} contract={contract} />
      )}
      {opens && view.bonusStatus === 'unknown' && (
        <p className="text-12 text-warning">{t('trade_bonusUnknown')}</p>
      )}
      <CheckRow checked={skipsNextTime} onChange={setSkipsNextTime}>
        {t('trade_noTips')}
      </CheckRow>
      <SheetFooter>
        <Button
          kind={plan.buys ? 'rise' : 'fall'}
          label={t(opens ? 'trade_confirmOpenPosition' : 'trade_confirm')}
          loading={opens && (view.bonusStatus === 'loading' || !isPayerSettled)}
          onClick={confirm}
        />
      </SheetFooter>
    </div>
  );
}

/**
 * For a long position, profit means a higher price and loss a lower one. For a short position it is
 * the opposite.
 */
const SIGNS: Readonly<Record<Side, { readonly profit: string; readonly loss: string }>> = {
  long: { profit: '≥', loss: '≤' },
  short: { profit: '≤', loss: '≥' },
};

interface TargetSummaryProps {
  readonly targets: TargetForm;
  readonly conditions: OrderConditions;
  readonly plan: OrderPlan;
}

function TargetSummary({ targets, conditions, plan }: TargetSummaryProps) {
  const t = useText();
  const { contract } = conditions;
  const format = createOrderFormatters(contract, t);
  const { takeProfit, stopLoss, isPart } = targets;
  if (!takeProfit && !stopLoss) return null;
  if (isOnlyClosing(plan)) {
    return <p className="mt-1 text-12 text-warning">{t('trade_closesWithoutTargets')}</p>;
  }
  const targetVolume = targetVolumeOf(targets, plan.contracts, contract);
  const signs = SIGNS[plan.side];
  const trigger = (sign: string, price: string) => (
    <>
      {t('trade_latestPrice')} {sign} <bdi>{format.price(tryParseDecimal(price))}</bdi>
    </>
  );
  return (
    <>
      <LabelledValue
        label={t('trade_attachedTpslScope')}
        value={t(isPart ? 'trade_attachedTpslFixed' : 'trade_allPosition')}
      />
      {isPart && (
        <LabelledValue
          label={t('trade_attachedTpslQuantity')}
          value={format.coins(targetVolume?.times(contract.multiplier) ?? null)}
        />
      )}
      {takeProfit && (
        <LabelledValue
          label={t('trade_tPTriggerPrice')}
          value={trigger(signs.profit, takeProfit)}
        />
      )}
      {stopLoss && (
        <LabelledValue label={t('trade_sLTriggerPrice')} value={trigger(signs.loss, stopLoss)} />
      )}
      <ReplacedTargetsWarning
        targets={targets}
        conditions={conditions}
        sides={[plan.buys ? 'BUY' : 'SELL']}
      />
    </>
  );
}
