import { tryParseDecimal } from '@/lib/decimal';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import { sizesOrTell, triggerPassedText, whyTargetsRefused } from '@/views/futures';
import {
  dependsOnMarket,
  type FuturesOrderForm,
  isAtBestPrice,
  isAtMarket,
} from '../form/FuturesOrderForm';
import { figureTexts } from '../form/figureTexts';
import { onlyEnds } from '../form/orderPlan';
import type { PlannedForm } from '../form/useFuturesOrderForm';
import { requestOf } from './orderRequest';

const isEmpty = (text: string) => !tryParseDecimal(text)?.gt(0);

/** What has yet to be entered: the key of the sentence that says so. */
function missingEntry(form: FuturesOrderForm) {
  if (form.type === 'trigger' && isEmpty(form.triggerPrice)) return 'trade_enterTriggerPrice';
  if (!isAtMarket(form) && !isAtBestPrice(form) && isEmpty(form.price)) return 'trade_enterPrice';
  return form.ratio === 0 && isEmpty(form.quantity) ? 'trade_enterCount' : null;
}

/** Whether the form is filled in; the user has been told what is missing. */
export function isFilledIn({ form }: PlannedForm): boolean {
  const missing = missingEntry(form);
  if (missing) showToast(l10nTranslate(missing));
  return !missing;
}

/** The order as it would leave now; null when something is missing, which the user has been told. */
export function prepareOrder(view: PlannedForm, buys: boolean) {
  const { form, contract, setting, plans, isMarketLive } = view;
  const plan = plans?.[buys ? 'buy' : 'sell'];
  if (!plan || !setting || !isFilledIn(view) || !sizesOrTell()) return null;
  const refuse = (text: string) => {
    showToast(text);
    return null;
  };
  const isPriceMissing = !plan.price && (plan.opens || !isAtMarket(form));
  const isPriceOld = dependsOnMarket(form, setting.unit) && !isMarketLive;
  if (isPriceMissing || isPriceOld) return refuse(l10nTranslate('trade_noPriceYet'));
  if (!plan.contracts) return refuse(l10nTranslate('common_networkError'));
  const texts = figureTexts(contract, l10nTranslate);
  if (plan.lacksMoney) {
    const available = texts.funds(setting.available);
    return refuse(l10nTranslate('trade_mostToOpen', { available }));
  }
  if (plan.contracts.lt(1)) {
    if (!plan.opens && plan.most?.isZero()) {
      const { isApart } = setting.held[plan.side];
      return refuse(
        l10nTranslate(isApart ? 'trade_splitPositionCloseTip' : 'trade_nothingToClose'),
      );
    }
    const least = `${contract.multiplier} ${contract.base}`;
    return refuse(l10nTranslate('trade_lessThanOneContract', { least }));
  }
  const request = requestOf(form, plan, setting);
  if (request?.triggerPrice && !request.waitsFor)
    return refuse(triggerPassedText(contract, form.triggerPrice));
  if (!request) return null;
  const isPartEmpty = request.targetVolume === 0 && (request.takeProfit || request.stopLoss);
  const wrongTarget = isPartEmpty
    ? l10nTranslate('trade_enterTargetCount')
    : whyTargetsRefused(request, plan, setting.prices.last);
  if (!wrongTarget) return { plan, request };
  // Those that were for opening a position keep nobody in it: nothing comes of them here.
  if (onlyEnds(plan)) return { plan, request: { ...request, takeProfit: null, stopLoss: null } };
  return refuse(wrongTarget);
}

export type PreparedOrder = NonNullable<ReturnType<typeof prepareOrder>>;
