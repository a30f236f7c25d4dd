import { tryParseDecimal } from '@/lib/decimal';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import {
  findOrderTargetProblem,
  hasContractSizesOrNotify,
  triggerPassedText,
} from '@/views/futures';
import { createOrderFormatters } from '../form/createOrderFormatters';
import {
  dependsOnMarket,
  type FuturesOrderForm,
  isAtBestPrice,
  isAtMarket,
} from '../form/FuturesOrderForm';
import { isOnlyClosing } from '../form/orderPlan';
import type { PlannedForm } from '../form/useFuturesOrderForm';
import { createOrderRequest } from './orderRequest';

const isEmpty = (text: string) => !tryParseDecimal(text)?.gt(0);

/** Returns the text key of the hint for the first missing entry, or null. */
function findMissingEntryHint(form: FuturesOrderForm) {
  if (form.type === 'trigger' && isEmpty(form.triggerPrice)) return 'trade_enterTriggerPrice';
  if (!isAtMarket(form) && !isAtBestPrice(form) && isEmpty(form.price)) return 'trade_enterPrice';
  return form.ratio === 0 && isEmpty(form.quantity) ? 'trade_enterCount' : null;
}

/** Returns whether the form is complete. If it isn't, shows what is missing. */
export function checkRequiredEntries({ form }: PlannedForm): boolean {
  const hint = findMissingEntryHint(form);
  if (hint) showToast(l10nTranslate(hint));
  return !hint;
}

/**
 * Returns the order as it would be sent now. Returns null if it can't be sent, after showing why.
 */
export function prepareOrder(view: PlannedForm, buys: boolean) {
  const { form, contract, conditions, plans, isMarketLive } = view;
  const plan = plans?.[buys ? 'buy' : 'sell'];
  if (!plan || !conditions || !checkRequiredEntries(view) || !hasContractSizesOrNotify())
    return null;
  const refuse = (text: string) => {
    showToast(text);
    return null;
  };
  const isPriceMissing = !plan.price && (plan.opens || !isAtMarket(form));
  const isPriceStale = dependsOnMarket(form, conditions.unit) && !isMarketLive;
  if (isPriceMissing || isPriceStale) return refuse(l10nTranslate('trade_noPriceYet'));
  if (!plan.contracts) return refuse(l10nTranslate('common_networkError'));
  const format = createOrderFormatters(contract, l10nTranslate);
  if (plan.lacksMoney) {
    const available = format.shortMoney(conditions.available);
    return refuse(l10nTranslate('trade_mostToOpen', { available }));
  }
  if (plan.contracts.lt(1)) {
    if (!plan.opens && plan.maxQuantity?.isZero()) {
      const { hasSeparatePositions } = conditions.positions[plan.side];
      return refuse(
        l10nTranslate(
          hasSeparatePositions ? 'trade_splitPositionCloseTip' : 'trade_nothingToClose',
        ),
      );
    }
    const least = `${contract.multiplier} ${contract.base}`;
    return refuse(l10nTranslate('trade_lessThanOneContract', { least }));
  }
  const request = createOrderRequest(form, plan, conditions);
  if (request?.triggerPrice && !request.waitsFor)
    return refuse(triggerPassedText(contract, form.triggerPrice));
  if (!request) return null;
  const isTargetVolumeZero = request.targetVolume === 0 && (request.takeProfit || request.stopLoss);
  const targetProblem = isTargetVolumeZero
    ? l10nTranslate('trade_enterTargetCount')
    : findOrderTargetProblem(request, plan, conditions.prices.last);
  if (!targetProblem) return { plan, request };
  // Targets have no effect on an order that only closes a position, so invalid ones must not
  // prevent it.
  if (isOnlyClosing(plan))
    return { plan, request: { ...request, takeProfit: null, stopLoss: null } };
  return refuse(targetProblem);
}

export type PreparedOrder = NonNullable<ReturnType<typeof prepareOrder>>;
