/*
 * Renders the line of extras below the quantity: a checkbox for take profit and stop loss, and a
 * button for the time in force. Which of the two appear follows from the action and type of the
 * order, and the whole block disappears if neither applies. The targets live in the form store,
 * whereas the time in force is read through its own hook.
 */
import { ChevronDown } from 'lucide-react';
import { useTimeInForce } from '@/data/futures/account';
import { l10nTranslate, useText } from '@/texts';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { showTip } from '@/ui-kit/TipSheet/showTip';
import { chooseTimeInForce } from '../settings/chooseTimeInForce';
import type { FuturesFormProps } from './FuturesFormProps';
import { canHaveTargets, isAtBestPrice, isAtMarket, NO_TARGETS } from './FuturesOrderForm';
import { editForm } from './formStore';
import { TargetInputs } from './TargetInputs';

const explainTargets = () =>
  showTip({
    title: l10nTranslate('trade_reminderStopLimitTitle'),
    message: l10nTranslate('trade_reminderStopLimitDetail'),
  });

/** Take profit, stop loss and time in force of the order. */
export function OrderOptions({ view }: FuturesFormProps) {
  const t = useText();
  const { form } = view;
  // Tested in addition to form.targets, which may still be set after a switch to an order that
  // can't have targets.
  const hasTargets = canHaveTargets(form);
  // Orders at the market price or the best price are filled immediately, so there is no time in
  // force to choose.
  const waits = !isAtMarket(form) && !isAtBestPrice(form);
  // A limit order to close waits but has no targets, and a market order to open has targets but
  // doesn't wait. A market order to close has neither, so nothing is left to show.
  if (!hasTargets && !waits) return null;
  // Unchecking the box stores null and so discards the entered targets. Checking it again starts
  // from NO_TARGETS, with empty prices and 100% of the order's quantity.
  return (
    <div>
      <div className="flex h-7 items-center justify-between gap-2">
        {hasTargets ? (
          <CheckRow
            checked={form.targets !== null}
            onChange={(isOn) =>
              editForm((current) => ({ ...current, targets: isOn ? NO_TARGETS : null }))
            }
            onInfo={explainTargets}
          >
            {t('trade_tpsl')}
          </CheckRow>
        ) : (
          <span className="text-12 text-secondary">{t('trade_advSet')}</span>
        )}
        {waits && <TimeInForceButton />}
      </div>
      {hasTargets && form.targets && <TargetInputs view={view} targets={form.targets} />}
    </div>
  );
}

function TimeInForceButton() {
  const t = useText();
  const timeInForce = useTimeInForce();
  return (
    <PressableSurface
      aria-label={`${t('trade_advSet')} ${timeInForce}`}
      aria-haspopup="dialog"
      onClick={() => chooseTimeInForce(timeInForce)}
      className="touch-target flex shrink-0 items-center gap-0.5 rounded text-12"
    >
      {timeInForce}
      <Icon icon={ChevronDown} size={14} className="text-tertiary" />
    </PressableSurface>
  );
}
