import { TabRow } from '@/ui-kit/Tabs/TabRow';
import type { Tab } from '@/ui-kit/Tabs/Tabs';

interface ChoiceTitleProps<Value extends string> {
  readonly title: string;
  readonly options: readonly Tab<Value>[];
  readonly value: Value;
  readonly onChange: (value: Value) => void;
}

/** Names a part of a form, with one of two ways to fill it in beside it. */
export const ChoiceTitle = <Value extends string>({
  title,
  options,
  value,
  onChange,
}: ChoiceTitleProps<Value>) => (
  <div className="flex items-center justify-between gap-3">
    <h3 className="font-semibold text-14">{title}</h3>
    <div className="w-42 shrink-0">
      <TabRow
        kind="segmented"
        size="mini"
        className=""
        tabs={options}
        value={value}
        onChange={onChange}
      />
    </div>
  </div>
);
