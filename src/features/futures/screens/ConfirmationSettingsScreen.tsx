/*
 * Lists four kinds of order with a switch for each. The rows share no state: each one finds its
 * stored setting by order kind, displays it and writes a change straight back, so there is no
 * separate step for saving.
 */
import { type ConfirmableOrder, orderConfirmations } from '@/data/futures/account';
import { useStoredSetting } from '@/platform/storage';
import { useText } from '@/texts';
import { SettingsGroup } from '@/ui-kit/ListRow/SettingsGroup';
import { SwitchRow } from '@/ui-kit/ListRow/SwitchRow';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';

/**
 * `order` serves both as the React key and as the index into `orderConfirmations`, so it must not
 * occur twice.
 */
const ORDERS: readonly { readonly order: ConfirmableOrder; readonly text: string }[] = [
  { order: 'limit', text: 'trade_limitOrder' },
  { order: 'market', text: 'trade_marketOrder' },
  { order: 'trigger', text: 'trade_trigger' },
  { order: 'closeAll', text: 'trade_marketPriceCloseAll' },
];

/** Switches for the orders that have to be confirmed before they are sent. */
export function ConfirmationSettingsScreen() {
  const t = useText();
  return (
    <PageFrame bar={<NavigationBar title={t('trade_settingsOrderConfirm')} />}>
      <SettingsGroup>
        {ORDERS.map(({ order, text }) => (
          <ConfirmationRow key={order} order={order} title={t(text)} />
        ))}
      </SettingsGroup>
    </PageFrame>
  );
}

interface ConfirmationRowProps {
  readonly order: ConfirmableOrder;
  readonly title: string;
}

/**
 * A component of its own, because the hook that reads the setting must run once per row and not
 * inside the loop of the screen.
 */
function ConfirmationRow({ order, title }: ConfirmationRowProps) {
  const setting = orderConfirmations[order];
  return (
    <SwitchRow
      title={title}
      checked={useStoredSetting(setting)}
      onChange={(isOn) => setting.set(isOn)}
    />
  );
}
