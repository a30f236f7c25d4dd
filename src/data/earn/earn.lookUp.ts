import { askForEarnConsent } from '@/data/assets/accountFeatures';
import { toDecimalOrZero } from '@/lib/decimal';
import { isWhole } from '@/lib/earn';
import { serverNowMs } from '@/net/http';
import type { EarnProductType } from './EarnProduct';
import { fetchAutoSubscription } from './queries';
import { type EarnRecordFilter, earnRecordTime, fetchEarnRecords } from './records';

const A_WHILE = 60_000;
const MANY = 100;

async function recordsSince(since: number, filter: Omit<EarnRecordFilter, 'start' | 'end'>) {
  const range = { start: new Date(since), end: new Date(serverNowMs() + A_WHILE) };
  const { items } = await fetchEarnRecords({ ...filter, ...range }, { page: 1, size: MANY });
  return items.filter((record) => (earnRecordTime(record) ?? 0) >= since);
}

export interface WantedSubscription {
  readonly coin: string;
  readonly amount: string;
  readonly productType: EarnProductType | null;
}

export async function findSubscription(wanted: WantedSubscription, since: number) {
  const { coin, amount, productType } = wanted;
  const records = await recordsSince(since, { kind: 'subscribe', coin });
  return records
    .filter((one) => one.productType === productType && toDecimalOrZero(one.amount).eq(amount))
    .map(({ id }) => id);
}

export interface WantedRedemption {
  readonly positionId: string;
  readonly amount: string;
}

/** Of several: only when each has a record it is certain that none was refused. */
export async function findRedemptions(wanted: readonly WantedRedemption[], since: number) {
  const found = await Promise.all(
    wanted.map(async ({ positionId, amount }) => {
      const records = await recordsSince(since, { kind: 'principalRepay', positionId });
      return records
        .filter((one) => isWhole(toDecimalOrZero(amount), toDecimalOrZero(one.amount)))
        .map(({ id }) => id);
    }),
  );
  return found.reduce((fewest, ids) => (ids.length < fewest.length ? ids : fewest));
}

/** Without a coin it is about all of them, also those that come later. */
export interface SwitchChange {
  readonly coin?: string;
  readonly isOn: boolean;
}

export async function isSwitched({ coin, isOn }: SwitchChange) {
  const { globalEnabled, symbols } = await fetchAutoSubscription();
  if (coin === undefined) return globalEnabled === isOn;
  return symbols.find(({ symbol }) => symbol === coin)?.enabled === isOn;
}

export const hasAgreed = () => askForEarnConsent();
