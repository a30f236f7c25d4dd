import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { readStored, writeStoredFlag } from '@/platform/storage';
import { currentSession, useSession } from '@/session';
import type { SpotOrderUnit } from './SpotOrderForm';

const storedKey = (isBuy: boolean) => `SpotMarketOrderUnitKey_${isBuy}`;
const choiceKey = (uid: string | null, isBuy: boolean) => `${uid ?? ''} ${isBuy}`;

/** By uid and side, as far as they have been chosen in this run. */
const chosen = createStore<Readonly<Record<string, SpotOrderUnit>>>(() => ({}));

function storedUnit(isBuy: boolean): SpotOrderUnit {
  const text = readStored(storedKey(isBuy));
  // Other versions of the app have kept a number.
  if (text === 'true' || text === '1') return 'quantity';
  if (text === 'false' || text === '0') return 'amount';
  return isBuy ? 'amount' : 'quantity';
}

/** What market orders of this side are sized in. */
export function useSpotOrderUnit(isBuy: boolean): SpotOrderUnit {
  const uid = useSession((session) => session.uid);
  return useStore(chosen, (units) => units[choiceKey(uid, isBuy)] ?? storedUnit(isBuy));
}

export function keepSpotOrderUnit(isBuy: boolean, unit: SpotOrderUnit) {
  chosen.setState({ [choiceKey(currentSession().uid, isBuy)]: unit });
  writeStoredFlag(storedKey(isBuy), unit === 'quantity');
}
