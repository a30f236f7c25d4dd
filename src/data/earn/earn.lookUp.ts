import { askForEarnConsent } from '@/data/assets/accountFeatures';
import { shownSum } from '@/data/assets/display';
import { isMadeIn, lookUp } from '@/data/sending';
import type { DateRange } from '@/lib/dates';
import { toDecimalOrZero } from '@/lib/decimal';
import { isWhole } from '@/lib/earn';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import type { EarnProductType } from './EarnProduct';
import { fetchAutoSubscription, fetchPositions } from './queries';
import { type EarnRecordFilter, earnRecordTime, fetchEarnRecords } from './records';

const openRecords = () => push('/assetsTransaction', { type: 'earn' });

const MANY = 100;

async function recordsIn(time: DateRange, filter: Omit<EarnRecordFilter, 'start' | 'end'>) {
  const { items } = await fetchEarnRecords({ ...filter, ...time }, { page: 1, size: MANY });
  return items.filter(
    (record) => isMadeIn(time, earnRecordTime(record)) && record.status !== 'FAILED',
  );
}

export interface WantedSubscription {
  readonly coin: string;
  readonly amount: string;
  readonly productType: EarnProductType | null;
  readonly productId: string;
}

export const findSubscription = lookUp('earnSubscription', {
  title: (wanted: WantedSubscription) =>
    l10nTranslate('sending_earnSubscription', shownSum(wanted)),
  openRecords,
  async find({ coin, amount, productType, productId }, time) {
    const records = (await recordsIn(time, { kind: 'subscribe', coin })).filter(
      (one) =>
        // Either may come without its type.
        (!productType || !one.productType || one.productType === productType) &&
        toDecimalOrZero(one.amount).eq(amount),
    );
    if (records.length === 0) return [];
    // A record names no product, but the position that has grown, which is in one.
    const others = (await fetchPositions())
      .filter((position) => position.productId && position.productId !== productId)
      .map(({ positionId }) => positionId);
    return records
      .filter(({ positionId }) => !positionId || !others.includes(positionId))
      .map(({ id }) => id);
  },
});

export interface WantedRedemption {
  readonly positionId: string;
  readonly amount: string;
}

/** Of several: only when each has a record it is certain that none was refused. */
async function redemptionRecords(wanted: readonly WantedRedemption[], time: DateRange) {
  const found = await Promise.all(
    wanted.map(async ({ positionId, amount }) => {
      const records = await recordsIn(time, { kind: 'principalRepay', positionId });
      return records
        .filter((one) => isWhole(toDecimalOrZero(amount), toDecimalOrZero(one.amount)))
        .map(({ id }) => id);
    }),
  );
  return found.reduce((fewest, ids) => (ids.length < fewest.length ? ids : fewest));
}

export const findRedemptions = lookUp('earnRedemption', {
  title: () => l10nTranslate('sending_earnRedemption'),
  openRecords,
  find: redemptionRecords,
});

/** Without a coin it is about all of them, also those that come later. */
export interface SwitchChange {
  readonly coin?: string;
  readonly isOn: boolean;
}

export const findSwitched = lookUp('earnAutoSubscription', {
  title: () => l10nTranslate('sending_earnSwitch'),
  isSetting: true,
  async find({ coin, isOn }: SwitchChange) {
    const { globalEnabled, symbols } = await fetchAutoSubscription();
    if (coin === undefined) return globalEnabled === isOn;
    return symbols.find(({ symbol }) => symbol === coin)?.enabled === isOn;
  },
});

export const findConsent = lookUp('earnConsent', {
  title: () => l10nTranslate('sending_earnConsent'),
  isSetting: true,
  find: () => askForEarnConsent(),
});
