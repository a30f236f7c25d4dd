import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { readStored, writeStored } from '@/platform/storage';

/** Where the order form stands beside the order book; `horizontal` has a form for each side below it. */
export type OrderLayout = 'left' | 'horizontal' | 'right';

const STORED = 'kSpotOrderLayoutType';

/** The choice itself belongs to the account and is always read from the device. */
const changes = createStore(() => 0);

function storedLayout(): OrderLayout {
  const text = readStored(STORED);
  return text === 'left' || text === 'horizontal' ? text : 'right';
}

export const useOrderLayout = (): OrderLayout => useStore(changes, storedLayout);

export function chooseOrderLayout(layout: OrderLayout) {
  writeStored(STORED, layout);
  changes.setState((count) => count + 1);
}
