/*
 * Renders one switch per entry of a fixed list of order kinds. The kind leads each row to its
 * stored choice, which the row reads through a hook and overwrites as soon as the switch is moved.
 */
import { type ConfirmedOrder, orderConfirmations } from '@/data/futures/account';
import { useChoice } from '@/platform/storage';
import { useText } from '@/texts';
import { SettingsList } from '@/ui-kit/ListRow/SettingsList';
import { SwitchRow } from '@/ui-kit/ListRow/SwitchRow';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';

/**
 * The array order is the order of the rows. An entry's `text` is a key that the screen translates
 * before it passes it on as the title.
 */
const ORDERS: readonly { readonly order: ConfirmedOrder; readonly text: string }[] = [
  { order: 'limit', text: 'trade_limitOrder' },
  { order: 'market', text: 'trade_marketOrder' },
  { order: 'trigger', text: 'trade_trigger' },
  { order: 'closeAll', text: 'trade_marketPriceCloseAll' },
];

/** Which orders are shown once more before they leave. */
export function ConfirmationsScreen() {
  const t = useText();
  return (
    <PageFrame bar={<NavigationBar title={t('trade_settingsOrderConfirm')} />}>
      <SettingsList>
        {ORDERS.map(({ order, text }) => (
          <ConfirmationRow key={order} order={order} title={t(text)} />
        ))}
      </SettingsList>
    </PageFrame>
  );
}

interface ConfirmationRowProps {
  readonly order: ConfirmedOrder;
  readonly title: string;
}

/**
 * Holds the `useChoice` call for one order kind. With the hook here, adding an entry to the list
 * does not change the number of hooks that the screen itself calls.
 */
function ConfirmationRow({ order, title }: ConfirmationRowProps) {
  const choice = orderConfirmations[order];
  return (
    <SwitchRow title={title} checked={useChoice(choice)} onChange={(isOn) => choice.set(isOn)} />
  );
}
