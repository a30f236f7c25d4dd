import { Tabs as TabsRoot } from '@base-ui/react/tabs';
import { type ReactNode, useId, useLayoutEffect, useState } from 'react';
import { createStore } from 'zustand/vanilla';
import { type Tab, TabsContext } from './tabsContext';

interface TabsProps<Value extends string> {
  tabs: readonly Tab<Value>[];
  value: Value;
  onChange: (value: Value) => void;
  children: ReactNode;
}

/**
 * Joins a `TabBar` with the `TabPages` that it switches, wherever the two stand inside. It takes no
 * part in the layout itself.
 */
export function Tabs<Value extends string>({ tabs, value, onChange, children }: TabsProps<Value>) {
  const index = Math.max(
    tabs.findIndex((tab) => tab.value === value),
    0,
  );
  const id = useId();
  const [position] = useState(() => createStore(() => index));
  useLayoutEffect(() => position.setState(index, true), [index, position]);
  const tabId = (place: number) => `${id}-${place}`;
  const change = (next: string) => onChange(next as Value);
  return (
    <TabsContext value={{ tabId, tabs, index, onChange: change, position }}>
      <TabsRoot.Root value={tabs[index]?.value ?? null} onValueChange={change} className="contents">
        {children}
      </TabsRoot.Root>
    </TabsContext>
  );
}
