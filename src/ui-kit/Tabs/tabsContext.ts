import { createContext, type ReactNode, use } from 'react';
import type { StoreApi } from 'zustand/vanilla';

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

export const TabsContext = createContext<TabsContextValue | null>(null);

export function useTabs(): TabsContextValue {
  const tabs = use(TabsContext);
  if (!tabs) throw new Error('A TabBar and TabPages stand inside Tabs');
  return tabs;
}
