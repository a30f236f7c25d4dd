import type { ComponentProps } from 'react';
import { TabBar } from './TabBar';
import { type Tab, Tabs } from './Tabs';

interface TabRowProps<Value extends string> extends ComponentProps<typeof TabBar> {
  tabs: readonly Tab<Value>[];
  value: Value;
  onChange: (value: Value) => void;
}

/** Tabs without pages, for example to select an order type or a time range. */
export const TabRow = <Value extends string>({
  tabs,
  value,
  onChange,
  ...barProps
}: TabRowProps<Value>) => (
  <Tabs tabs={tabs} value={value} onChange={onChange}>
    <TabBar {...barProps} />
  </Tabs>
);
