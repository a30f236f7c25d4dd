/*
 * Shows the form's action as two tabs and writes a new choice to the form store. A switch to
 * closing is first checked against the position settings; if they rule it out, a tip says so and
 * the form stays unchanged.
 */
import { l10nTranslate, useText } from '@/texts';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { showTip } from '@/ui-kit/TipSheet/showTip';
import type { FuturesFormProps } from './FuturesFormProps';
import { canClose, type FuturesOrderForm, withoutQuantity } from './FuturesOrderForm';
import { editForm } from './formStore';

/** Switches the form between opening and closing positions. */
export function OpenCloseSwitch({ view: { form, conditions } }: FuturesFormProps) {
  const t = useText();
  const choose = (action: FuturesOrderForm['action']) => {
    // While the conditions are missing there are no settings to check, so the switch goes through.
    if (action === 'close' && conditions && !canClose(conditions.config)) {
      void showTip({
        title: l10nTranslate('trade_infoTip'),
        message: l10nTranslate('trade_splitPositionCloseTip'),
      });
      return;
    }
    // Drops the amount too, so that 50% of what can be opened doesn't become 50% of what can be
    // closed.
    editForm((current) => ({ ...withoutQuantity(current), action }));
  };
  return (
    <TabRow
      kind="segmented"
      size="small"
      className=""
      tabs={[
        { value: 'open', label: t('trade_openPosition') },
        { value: 'close', label: t('trade_closePosition') },
      ]}
      value={form.action}
      onChange={choose}
    />
  );
}
