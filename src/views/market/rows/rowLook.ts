import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { readIntSetting, writeIntSetting } from '@/platform/storage';

const STORED = 'key_marketItemShowType';
const WITH_SIGN = 1;

/** The choice itself belongs to the account and is always read from the device. */
const changes = createStore(() => 0);

/** How market rows begin: 0 with the name, 1 with the sign of the coin. */
export const rowLook = (): number => readIntSetting(STORED, WITH_SIGN);

export const useRowLook = (): number => useStore(changes, rowLook);

export function chooseRowLook(look: number) {
  writeIntSetting(STORED, look);
  changes.setState((count) => count + 1);
}
