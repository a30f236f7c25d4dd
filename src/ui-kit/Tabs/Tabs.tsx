import { Tabs as TabsRoot } from '@base-ui/react/tabs';
import { createContext, type ReactNode, use, useId, useLayoutEffect, useState } from 'react';
import { createStore, type StoreApi } from 'zustand/vanilla';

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

export interface Tab<Value extends string = string> {
  readonly value: Value;
  readonly label: ReactNode;
  /** Behind the label: a small picture or text, or `true` for the dot that says "new". */
  readonly badge?: ReactNode;
}

interface TabsContextValue {
  /** Names the tab that a page belongs to. */
  readonly tabId: (place: number) => string;
  readonly tabs: readonly Tab[];
  readonly index: number;
  readonly onChange: (value: string) => void;
  /** Where the pages are while a finger moves them: 1.5 is halfway from the second to the third. */
  readonly position: StoreApi<number>;
}

const TabsContext = createContext<TabsContextValue | null>(null);

export function useTabs(): TabsContextValue {
  const tabs = use(TabsContext);
  if (!tabs) throw new Error('A TabBar and TabPages stand inside Tabs');
  return tabs;
}
