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
 * Connects a `TabBar` with the `TabPages` that it switches. Both can be anywhere inside. `Tabs`
 * itself has no effect on the layout.
 */
export function Tabs<Value extends string>({ tabs, value, onChange, children }: TabsProps<Value>) {
  const index = Math.max(
    tabs.findIndex((tab) => tab.value === value),
    0,
  );
  const id = useId();
  const [position] = useState(() => createStore(() => index));
  useLayoutEffect(() => position.setState(index, true), [index, position]);
  const tabId = (tabIndex: number) => `${id}-${tabIndex}`;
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
  /** Small icon or text after the label, or `true` for a dot that marks something new. */
  readonly badge?: ReactNode;
}

interface TabsContextValue {
  /** Returns the element ID of a tab, for the `aria-labelledby` of its page. */
  readonly tabId: (tabIndex: number) => string;
  readonly tabs: readonly Tab[];
  readonly index: number;
  readonly onChange: (value: string) => void;
  /**
   * Index of the visible page. While the user swipes, 1.5 is halfway between the second and the
   * third page.
   */
  readonly position: StoreApi<number>;
}

const TabsContext = createContext<TabsContextValue | null>(null);

export function useTabs(): TabsContextValue {
  const tabs = use(TabsContext);
  if (!tabs) throw new Error('TabBar and TabPages must be inside Tabs');
  return tabs;
}
