/*
 * Converts a planned step into the titles, boxes and rows that describe it to the user.
 * stepContent picks a builder by the kind of the step, and the builders share commonValuesOf for
 * size, prices and risk. A planned step may lack its matched contract or its prepared values, so
 * the builders fall back to the advice where they can and otherwise leave a value null. The
 * exchange's response only supplements this with additional texts, such as metrics, a risk level
 * or an R value.
 */
import { type Decimal, tryParseDecimal } from '@/lib/decimal';
import { divideOrNull, type NullableDecimal, whenKnown } from '@/lib/futures';
import { formatDecimal, prefixPlusSign } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';
import { contractFormatters } from '@/views/futures';
import { advisedPriceText } from '../toAdvisedContract';
import { ratioText } from './advice/AdviceFrame';
import { adviceTextsFor } from './adviceTexts';
import type { JsonObject } from './joinSteps';
import { receivedRiskDisplayOf, riskDisplayOf } from './riskDisplay';
import type { StepKind } from './steps';
import type { PlannedStep } from './usePlannedSteps';

interface Row {
  readonly label: string;
  readonly value: string | null;
  readonly colour?: string;
  /** Explanation that appears when the user taps the label. */
  readonly tip?: string;
}

/**
 * How a step is displayed before it is sent. All values that will be sent come from the step
 * itself, not from the exchange's texts.
 */
export interface StepContent {
  readonly title: string;
  /** The most important values. */
  readonly boxes: readonly Row[];
  /** Displayed above `rows`. */
  readonly heading?: string;
  readonly rows: readonly Row[];
  readonly note?: string;
}

const MONEY_DECIMALS = 2;

/** Small values get more decimals, so that they aren't displayed as 0. */
const decimalsFor = (value: Decimal) => (value.abs().lt(0.1) ? 3 : 1);
/**
 * The number of decimals depends on the percentage, not on the fraction. 0.12345 becomes 12.345
 * and is displayed as 12.3%, whereas 0.0005 becomes 0.05, gets up to three decimals and is
 * displayed as 0.05%.
 */
function fractionInPercent(fraction: NullableDecimal): string | null {
  if (!fraction) return null;
  const percent = fraction.times(100);
  return `${formatDecimal(percent, decimalsFor(percent), { mode: 'round', trimZeros: true })}%`;
}
const moneyText = (amount: NullableDecimal, quote: string) =>
  amount ? `${formatDecimal(amount, MONEY_DECIMALS, { mode: 'round' })} ${quote}` : null;
/**
 * A leverage of 0 is treated like a missing one, so "0X" never appears.
 */
const leverageText = (leverage: number | null | undefined) => (leverage ? `${leverage}X` : null);

/** Old and new liquidation price in the exchange's description of a step. */
const LIQUIDATION_PRICES =
  /(?:强平价|強平價|liquidation price)\s*\$?([\d,.]+)\s*[→-]+\s*\$?([\d,.]+)/i;

/**
 * Collects what several builders need. Missing data doesn't stop it: without a matched contract
 * the quote is empty and the size is null.
 */
function commonValuesOf({ advised, matched, values: stepValues }: PlannedStep) {
  const contract = matched?.contract;
  const priceText = (figure: NullableDecimal) => advisedPriceText(figure, contract);
  // Converts contracts to coins: 30 contracts with a multiplier of 0.01 are 0.3 coins. The `in`
  // check is needed because not every kind of step has a number of contracts.
  const size =
    contract && stepValues && 'contracts' in stepValues
      ? stepValues.contracts.times(contract.multiplier)
      : null;
  return {
    quote: contract?.quote ?? '',
    priceText,
    size,
    sizeText: size && `${contractFormatters(contract).coins(size)} ${contract?.base}`,
    risk: riskDisplayOf(advised.riskAfter),
  };
}

type MakeContent = (plannedStep: PlannedStep, response: JsonObject) => StepContent;

const t = l10nTranslate;

const RISK_FIELDS = ['risk_after', 'riskAfter', 'new_risk_level'];

/** Returns the risk after the step, from the exchange's additional texts. */
function receivedRisk(response: JsonObject, symbol: string) {
  const { text } = adviceTextsFor(response, 'reduce_items', symbol);
  // Missing fields are dropped, so the first name in RISK_FIELDS that has a text wins. The default
  // turns an empty result into null, which receivedRiskDisplayOf expects.
  const [number = null] = RISK_FIELDS.flatMap((name) => text(name) ?? []);
  return receivedRiskDisplayOf(number, text('new_risk_level_text'));
}

const reductionContent: MakeContent = (plannedStep, response) => {
  const { step, advised } = plannedStep;
  const { symbol, currentPrice } = advised;
  const { size, sizeText, quote, ...context } = commonValuesOf(plannedStep);
  // Value of the closed part at the advised current price, for example 0.3 coins at 2000 give 600.
  // It stays unknown if either the size or the price is.
  const released = whenKnown({ size, currentPrice }, (values) =>
    values.size.times(values.currentPrice),
  );
  // The risk in the advice takes precedence. The response is searched only if the advice has none.
  const risk = advised.riskAfter === null ? receivedRisk(response, symbol) : context.risk;
  return {
    title: t('ai_reduceTitle', { symbol }),
    boxes: [{ label: '', value: fractionInPercent(step.fractionToClose) }],
    rows: [
      { label: t('ai_stepQuantity'), value: sizeText },
      { label: t('ai_aiReleaseFundsLabel'), value: moneyText(released, quote) },
      { label: t('ai_aiRebalanceNewRiskLevel'), value: risk.text, colour: risk.colour },
    ],
  };
};

const leverageContent: MakeContent = (plannedStep, response) => {
  const { step, advised, values: stepValues } = plannedStep;
  const { symbol } = advised;
  const { risk, priceText } = commonValuesOf(plannedStep);
  // Prefers the prepared values, since those are what is sent. Without them, the advice still
  // provides both numbers for the boxes.
  const leverage =
    stepValues?.kind === 'reduceLeverage'
      ? stepValues
      : { from: step.currentLeverage, to: step.targetLeverage };
  const priceIn = (text: string) => priceText(tryParseDecimal(text.replaceAll(',', '')));
  // "Liquidation price $1,234.5 → $1,100" yields "1,234.5" and "1,100"; priceIn removes the commas
  // before parsing. If the description doesn't match, the empty array leaves both undefined and
  // the row is omitted.
  const [, before, after] = LIQUIDATION_PRICES.exec(step.description) ?? [];
  const { metrics } = adviceTextsFor(response, 'leverage_items', symbol);
  // Used only if the response has no metrics for the symbol. Metrics replace these rows
  // completely, including the one for the risk.
  const defaultRows = [
    ...(before && after
      ? [
          {
            label: t('ai_aiAccountScanLiquidationPriceLabel'),
            value: `${priceIn(before)} → ${priceIn(after)}`,
          },
        ]
      : []),
    { label: t('ai_aiRebalanceNewRiskLevel'), value: risk.text, colour: risk.colour },
  ];
  return {
    title: t('ai_aiLeveragePositionLabel', { symbol }),
    boxes: [
      { label: t('ai_leverageFrom'), value: leverageText(leverage.from), colour: 'text-tertiary' },
      { label: t('ai_leverageTo'), value: leverageText(leverage.to) },
    ],
    rows: metrics.length > 0 ? metrics : defaultRows,
  };
};

/**
 * Returns the leverage that the order will have. The exchange lowers the leverage before it places
 * any orders.
 */
const leverageAfterPlan = ({ matched, positionValues }: PlannedStep) =>
  positionValues.find((values) => values.kind === 'reduceLeverage')?.to ??
  matched?.position.leverageLevel;

const additionContent: MakeContent = (plannedStep, response) => {
  const { step, advised, values: stepValues } = plannedStep;
  const { symbol } = advised;
  const { priceText, sizeText, quote } = commonValuesOf(plannedStep);
  // Null until the step has been prepared as an order. The price then comes from the advice
  // instead.
  const order = stepValues?.kind === 'addPosition' ? stepValues : null;
  // Distinguishes two reasons for a missing target. With an order, the target is known to be
  // absent and the text says so; without one, it is merely unknown and is formatted as a missing
  // price.
  const targetText = (figure: NullableDecimal | undefined) =>
    order && !figure ? t('ai_targetNone') : priceText(figure ?? null);
  const { rValue, weight } = step.addition ?? {};
  const receivedRValue = adviceTextsFor(response, 'add_items', symbol).text('r_value');
  return {
    title: t('ai_aiAddPageIncreasePositionTitle', { symbol }),
    boxes: [
      {
        label: t('ai_aiAddPageIncreasePriceLabel', { quote }),
        value: priceText(order?.price ?? step.addition?.price ?? null),
      },
      { label: t('ai_stepQuantity'), value: sizeText },
    ],
    heading: t('ai_aiAddPageOptimizationInfo'),
    rows: [
      {
        label: t('ai_aiSuggestedPositionLabel'),
        value: weight ? `${formatDecimal(weight, 2, { trimZeros: true })}%` : null,
      },
      {
        label: t('ai_aiTradingPlanLeverageLabel'),
        value: leverageText(leverageAfterPlan(plannedStep)),
      },
      { label: t('ai_aiAddPageTakeProfitPrice'), value: targetText(order?.takeProfit) },
      { label: t('ai_aiAddPageStopLossPrice'), value: targetText(order?.stopLoss) },
      {
        label: t('ai_aiAddPageRValueLabel'),
        value: rValue ? ratioText(rValue) : receivedRValue,
        colour: 'text-success',
        tip: t('ai_aiRebalanceRValueTip'),
      },
    ],
  };
};

/**
 * The price in the advice is outdated, so distance and loss are calculated from the latest price.
 */
const stopLossContent: MakeContent = (plannedStep) => {
  const { step, advised, lastPrice } = plannedStep;
  const { symbol } = advised;
  const { size, priceText, quote } = commonValuesOf(plannedStep);
  // Keeps its sign, which tells whether the stop is below or above the latest price. A stop at 95
  // with a latest price of 100 gives -5.
  const priceDifference = whenKnown({ stop: step.stopLoss, lastPrice }, (values) =>
    values.stop.minus(values.lastPrice),
  );
  // The loss is an amount, so the sign is dropped: with 2 coins and a difference of -5 it is 10.
  const loss = whenKnown({ size, priceDifference }, (values) =>
    values.size.times(values.priceDifference.abs()),
  );
  // Here the sign stays: -5 divided by 100 is displayed as -5%. For a stop above the latest price,
  // the row adds a plus sign.
  const distance = fractionInPercent(
    whenKnown({ priceDifference, lastPrice }, (values) =>
      divideOrNull(values.priceDifference, values.lastPrice),
    ),
  );
  return {
    title: t('ai_aiStopLossTierLabel', { symbol }),
    boxes: [{ label: t('ai_aiStopLossLabel'), value: priceText(step.stopLoss) }],
    rows: [
      { label: t('ai_stepQuantity'), value: t('ai_wholePosition') },
      { label: t('ai_aiDistanceToMarkPriceLabel'), value: distance && prefixPlusSign(distance) },
      { label: t('ai_aiMaxLossLabel'), value: moneyText(loss, quote) },
    ],
    note: t('ai_stopLossIsLimit'),
  };
};

/**
 * The Record type requires a builder for each StepKind, so a new kind doesn't compile until it is
 * added here.
 */
const CONTENT_BY_KIND: Readonly<Record<StepKind, MakeContent>> = {
  reducePosition: reductionContent,
  reduceLeverage: leverageContent,
  addPosition: additionContent,
  setStopLoss: stopLossContent,
};

/**
 * Selects by the kind of the step itself, because the prepared values, which also have a kind, may
 * be missing.
 */
export const stepContent: MakeContent = (plannedStep, response) =>
  CONTENT_BY_KIND[plannedStep.step.kind](plannedStep, response);
