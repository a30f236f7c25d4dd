/*
 * Lets the user attach a take profit and a stop loss to a futures order. The fields hold no state:
 * they display the `targets` prop, and each edit goes through `editTargets` into the shared form
 * store, whose new state has to come back as props. The chosen scope decides whether `PartInputs`
 * asks for a quantity or a note explains that the targets cover the whole position. `PartInputs`
 * takes the buy and the sell plan from the view to preview what the targets would close on either
 * side.
 */
import { l10nTranslate, useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { PercentStepSlider } from '@/ui-kit/PercentStepSlider/PercentStepSlider';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { showTip } from '@/ui-kit/TipSheet/showTip';
import { TargetExpiryNote, TargetNotes } from '@/views/futures';
import { targetVolumeOf } from '../placing/orderRequest';
import { createOrderFormatters } from './createOrderFormatters';
import type { FuturesFormProps } from './FuturesFormProps';
import { NO_TARGETS, type TargetForm } from './FuturesOrderForm';
import { editForm } from './formStore';
import { ReplacedTargetsWarning } from './ReplacedTargetsWarning';

/**
 * Takes text keys, not finished texts. They are translated when the user taps, outside of
 * rendering, so this can't use the `useText` hook.
 */
const explain = (title: string, message: string) =>
  showTip({ title: l10nTranslate(title), message: l10nTranslate(message) });

/**
 * Merges a change into the targets that are in the store at that moment, so `{ stopLoss: '7' }`
 * keeps a take profit entered before. If the form has no targets yet, the change is applied to
 * `NO_TARGETS`.
 */
const editTargets = (change: Partial<TargetForm>) =>
  editForm((form) => ({ ...form, targets: { ...(form.targets ?? NO_TARGETS), ...change } }));

interface TargetInputsProps extends FuturesFormProps {
  /**
   * Passed separately from the view because the targets in the form can be missing. Here they must
   * exist.
   */
  readonly targets: TargetForm;
}

/**
 * `isPart` is compared with the value in the form, so exactly one of the two buttons is selected.
 * The text key also serves as the React key.
 */
const SCOPES = [
  { isPart: true, text: 'trade_attachedTpslFixed' },
  { isPart: false, text: 'trade_allPosition' },
] as const;

/** Take profit and stop loss that the order sets for its position. */
export function TargetInputs({ view, targets }: TargetInputsProps) {
  const t = useText();
  const { quote, pricePrecision } = view.contract;
  const hint = targets.isPart ? 'trade_attachedTpslFixedHint' : 'trade_attachedTpslAllHint';
  // A function that returns an element, not a component. A component defined in here would be a
  // new type in each render, so React would remount the field and the user would lose the focus
  // while typing. While the contract's price precision is unknown, 8 decimals can be entered.
  const priceField = (name: 'takeProfit' | 'stopLoss', label: string) => (
    <AmountField
      label={t(label)}
      labelInside
      value={targets[name]}
      onChange={(text) => editTargets({ [name]: text })}
      decimals={pricePrecision ?? 8}
      unit={quote}
    />
  );
  // A change of scope only sets `isPart`, so a quantity or percentage entered before is still
  // there when the user switches back. The warning about replaced targets needs the order
  // conditions and is left out until they are known.
  return (
    <div className="space-y-2 py-1">
      <p className="text-11 text-secondary">
        <DottedUnderlineText onClick={() => explain('trade_tpsl', hint)}>
          {t('trade_attachedTpslScope')}
        </DottedUnderlineText>
      </p>
      <div className="flex gap-2">
        {SCOPES.map(({ isPart, text }) => (
          <ChoiceButton
            key={text}
            selected={isPart === targets.isPart}
            onClick={() => editTargets({ isPart })}
            className="touch-target h-8 min-w-0 flex-1 rounded-lg border px-1 text-11"
          >
            <ShrinkText>{t(text)}</ShrinkText>
          </ChoiceButton>
        ))}
      </div>
      {targets.isPart ? (
        <PartInputs view={view} targets={targets} />
      ) : (
        <div className="space-y-1 text-11 text-tertiary">
          <p>{t('trade_attachedTpslAllHint')}</p>
          <TargetExpiryNote contract={view.contract} />
        </div>
      )}
      {priceField('takeProfit', 'trade_tPTriggerPrice')}
      <div>
        {priceField('stopLoss', 'trade_sLTriggerPrice')}
        {view.conditions && (
          <TargetNotes>
            <ReplacedTargetsWarning
              sides={['BUY', 'SELL']}
              targets={targets}
              conditions={view.conditions}
            />
          </TargetNotes>
        )}
      </div>
    </div>
  );
}

/**
 * Quantity that the targets close. A percentage can result in different quantities for buying and
 * selling.
 */
function PartInputs({ view: { contract, plans }, targets }: TargetInputsProps) {
  const t = useText();
  const format = createOrderFormatters(contract, t);
  const closedQuantityText = (side: 'buy' | 'sell') => {
    // Without plans, the order size is passed on as null. The result is in contracts and has to be
    // multiplied to get coins: 50 % of 16 contracts is 8, or 0.008 coins with a multiplier of
    // 0.001.
    const contracts = targetVolumeOf(targets, plans?.[side].contracts ?? null, contract);
    return format.coins(contracts?.times(contract.multiplier) ?? null);
  };
  const [long, short] = [closedQuantityText('buy'), closedQuantityText('sell')];
  // Equal quantities need only one line without a side. This includes the case that both are
  // unknown and displayed as two dashes.
  const quantityTexts =
    long === short
      ? [long]
      : [`${t('trade_buyOpenLong')}: ${long}`, `${t('trade_sellOpenShort')}: ${short}`];
  // A typed quantity takes precedence over the percentage. That is why moving the slider below
  // also clears the quantity; otherwise the new percentage would have no effect on this text.
  const lines = targets.quantity ? [t('trade_customSettings')] : quantityTexts;
  return (
    <>
      <AmountField
        label={t('trade_attachedTpslQuantity')}
        labelInside
        value={targets.quantity}
        onChange={(quantity) => editTargets({ quantity })}
        decimals={contract.quantityPrecision}
        unit={contract.base}
      />
      <PercentStepSlider
        label={t('trade_trackingRatio')}
        min={1}
        marks={[25, 50, 75, 100]}
        value={targets.ratio}
        onChange={(ratio) => editTargets({ ratio, quantity: '' })}
      />
      <div className="text-11 text-tertiary tabular-nums">
        {lines.map((line) => (
          <p key={line}>
            <bdi>{line}</bdi>
          </p>
        ))}
      </div>
    </>
  );
}
