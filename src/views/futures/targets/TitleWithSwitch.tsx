import { TabRow } from '@/ui-kit/Tabs/TabRow';
import type { Tab } from '@/ui-kit/Tabs/Tabs';

interface TitleWithSwitchProps<Value extends string> {
  readonly title: string;
  readonly options: readonly Tab<Value>[];
  readonly value: Value;
  readonly onChange: (value: Value) => void;
}

/** Title of a section in a form, next to a switch between two ways to fill it in. */
export const TitleWithSwitch = <Value extends string>({
  title,
  options,
  value,
  onChange,
}: TitleWithSwitchProps<Value>) => (
  <div className="flex flex-wrap items-center justify-between gap-x-3 gap-y-2">
    <h3 className="font-semibold text-14">{title}</h3>
    <div className="min-w-42 max-w-full">
      <TabRow
        kind="segmented"
        size="mini"
        // Makes each option as wide as its label, which is long in some languages.
        fill={false}
        className="[--tab-gap:0px] [&>.tab]:grow [&>.tab]:px-1.5"
        tabs={options}
        value={value}
        onChange={onChange}
      />
    </div>
  </div>
);
