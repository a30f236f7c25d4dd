/*
 * Lets the user choose the type of a futures order and read an explanation of the types. The
 * dropdown works with positions in `TYPES`, which are translated to and from the type in the form.
 * The info button opens the explanation for the current type, together with the trigger order
 * example.
 */
import { Info } from 'lucide-react';
import { useText } from '@/texts';
import { DropdownSelector } from '@/ui-kit/DropdownSelector/DropdownSelector';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { explainOrderTypes } from '@/views/trade';
import type { FuturesFormProps } from './FuturesFormProps';
import type { FuturesOrderType } from './FuturesOrderForm';
import { editForm } from './formStore';
import { TriggerOrderExample } from './TriggerOrderExample';

/**
 * The order of the entries is the order in the dropdown. A type without an entry here would be
 * looked up as -1.
 */
const TYPES: readonly { readonly type: FuturesOrderType; readonly text: string }[] = [
  { type: 'limit', text: 'trade_limitOrder' },
  { type: 'market', text: 'trade_marketOrder' },
  { type: 'trigger', text: 'trade_trigger' },
];

export function TypeRow({ view: { form } }: FuturesFormProps) {
  const t = useText();
  const choose = (index: number) => {
    const type = TYPES[index]?.type;
    // Ignores an index outside the list. Only the type changes, so prices and quantity that were
    // already entered stay in the form.
    if (type) editForm((current) => ({ ...current, type }));
  };
  return (
    <div className="flex h-7 items-center justify-between">
      <DropdownSelector
        title={t('trade_selectOrderType')}
        options={TYPES.map(({ text }) => t(text))}
        selected={TYPES.findIndex(({ type }) => type === form.type)}
        onSelect={choose}
      />
      <IconButton
        icon={Info}
        size="small"
        label={t('trade_orderInfo')}
        onClick={() => explainOrderTypes(form.type, <TriggerOrderExample />)}
        className="-me-1 text-tertiary"
      />
    </div>
  );
}
