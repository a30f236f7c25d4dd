import { useText } from '@/texts';
import { DropdownSelector } from '@/ui-kit/DropdownSelector/DropdownSelector';
import { ORDER_KINDS, type OrderKind } from '../orders/orderKinds';

interface OrderKindFilterProps {
  readonly kind: OrderKind;
  readonly onChange: (kind: OrderKind) => void;
}

export function OrderKindFilter({ kind, onChange }: OrderKindFilterProps) {
  const t = useText();
  return (
    <DropdownSelector
      title={t('trade_orderHistoryFilterChooseType')}
      prefix={t('trade_orderHistoryFilterType')}
      options={ORDER_KINDS.map(({ text }) => t(text))}
      selected={ORDER_KINDS.findIndex(({ value }) => value === kind)}
      onSelect={(index) => onChange(ORDER_KINDS[index]?.value ?? 'limitMarket')}
    />
  );
}
