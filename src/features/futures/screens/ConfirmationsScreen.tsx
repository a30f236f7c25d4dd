import { type ConfirmedOrder, orderConfirmations } from '@/data/futuresAccount';
import { useChoice } from '@/platform/storage';
import { useText } from '@/texts';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { Switch } from '@/ui-kit/Switch/Switch';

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
    <PageFrame padding="none" bar={<NavigationBar title={t('trade_settingsOrderConfirm')} />}>
      {ORDERS.map(({ order, text }) => (
        <ConfirmationRow key={order} order={order} title={t(text)} />
      ))}
    </PageFrame>
  );
}

interface ConfirmationRowProps {
  readonly order: ConfirmedOrder;
  readonly title: string;
}

function ConfirmationRow({ order, title }: ConfirmationRowProps) {
  const choice = orderConfirmations[order];
  return (
    <ListRow
      title={title}
      action={
        <Switch checked={useChoice(choice)} onChange={(isOn) => choice.set(isOn)} label={title} />
      }
    />
  );
}
