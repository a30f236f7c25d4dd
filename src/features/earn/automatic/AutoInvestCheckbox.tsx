/*
 * Renders a controlled checkbox whose meaning depends on the product: `isFixed` selects the label,
 * whether there is an info button, and whether turning it on needs a confirmation. The state
 * belongs to the parent, which learns of a change through `onChange`.
 */
import { RefreshCw } from 'lucide-react';
import { l10nTranslate, useText } from '@/texts';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { showTip } from '@/ui-kit/TipSheet/showTip';

/**
 * Uses `l10nTranslate` instead of the `useText` hook because it runs on a tap, outside rendering.
 */
const explain = () =>
  showTip({
    title: l10nTranslate('assets_autoSubscribe'),
    message: l10nTranslate('assets_autoSubscribeTipContent'),
    confirmText: l10nTranslate('assets_gotIt'),
  });

const confirmActivation = () =>
  confirm({
    image: <Icon icon={RefreshCw} size={56} className="text-accent" />,
    title: l10nTranslate('assets_activateAutoSubscribe'),
    message: l10nTranslate('assets_autoSubscribeConfirmContent'),
    confirmText: l10nTranslate('assets_startAutoSubscribe'),
    cancelText: l10nTranslate('common_cancel'),
  });

interface AutoInvestCheckboxProps {
  readonly isFixed: boolean;
  readonly isOn: boolean;
  readonly onChange: (isOn: boolean) => void;
}

/**
 * Checkbox for auto-subscribe or, for a fixed product, for auto-reinvest: at the end of a term, the
 * money goes into the next one.
 */
export function AutoInvestCheckbox({ isFixed, isOn, onChange }: AutoInvestCheckboxProps) {
  const t = useText();
  const change = async (next: boolean) => {
    // The order of the conditions decides when the dialog opens: turning off, or any change for a
    // fixed product, is reported at once, and only turning on auto-subscribe waits for an answer.
    // If the user declines, `onChange` isn't called, so `isOn` and the checkbox stay as they were.
    if (!next || isFixed || (await confirmActivation())) onChange(next);
  };
  return (
    <CheckRow checked={isOn} onChange={change} onInfo={isFixed ? undefined : explain}>
      {t(isFixed ? 'assets_autoReinvest' : 'assets_autoSubscribe')}
    </CheckRow>
  );
}
