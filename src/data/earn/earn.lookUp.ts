import { askForEarnConsent } from '@/data/assets/accountFeatures';
import { coinLabel, shownSum } from '@/data/assets/display';
import { isMadeIn, lookUp, nameOutcome, titleWith } from '@/data/sending';
import type { DateRange } from '@/lib/dates';
import { toDecimalOrZero } from '@/lib/decimal';
import { isWhole } from '@/lib/earn';
import { formatSum } from '@/lib/numbers';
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
  /** An earlier version has written down the product's name only. */
  readonly shown?: string | { readonly product: string; readonly isAutomatic: boolean };
}

function subscriptionTitle({ coin, amount, productType, shown }: WantedSubscription): string {
  const title = l10nTranslate('sending_earnSubscription', shownSum({ coin, amount }));
  if (typeof shown !== 'object') return titleWith(title, shown);
  const word = productType === 'FIXED' ? 'assets_autoReinvest' : 'sending_earnSwitch';
  const isOn = l10nTranslate(shown.isAutomatic ? 'mine_open' : 'mine_close');
  return titleWith(title, shown.product, nameOutcome(l10nTranslate(word), isOn));
}

export const findSubscription = lookUp('earnSubscription', {
  title: subscriptionTitle,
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
  readonly shown?: string | { readonly coin: string; readonly product: string };
}

function redemptionText({ amount, shown }: WantedRedemption): string | undefined {
  const { coin, product = '' } = typeof shown === 'object' ? shown : { coin: shown };
  const sum = coin && formatSum(amount, coinLabel(coin));
  return sum && product ? nameOutcome(product, sum) : sum;
}

/** "Earn redemption (30 days: 100 USDT, Flexible: 0.1 BTC)" */
const redemptionTitle = (wanted: readonly WantedRedemption[]): string =>
  titleWith(l10nTranslate('sending_earnRedemption'), ...wanted.map(redemptionText));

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
  title: redemptionTitle,
  openRecords,
  find: redemptionRecords,
});

/** Without a coin it is about all of them, also those that come later. */
export interface SwitchChange {
  readonly coin?: string;
  readonly isOn: boolean;
}

export const findSwitched = lookUp('earnAutoSubscription', {
  title: ({ coin, isOn }: SwitchChange) =>
    titleWith(
      l10nTranslate('sending_earnSwitch'),
      coin && coinLabel(coin),
      l10nTranslate(isOn ? 'mine_open' : 'mine_close'),
    ),
  isSetting: true,
  async find({ coin, isOn }) {
    const { globalEnabled, symbols } = await fetchAutoSubscription();
    if (coin !== undefined) {
      const own = symbols.find(({ symbol }) => symbol === coin);
      return (own?.enabled ?? globalEnabled) === isOn;
    }
    // "All" may be off while some coins are on, each by itself.
    return isOn ? globalEnabled : !globalEnabled && !symbols.some(({ enabled }) => enabled);
  },
});

export const findConsent = lookUp('earnConsent', {
  title: () => l10nTranslate('sending_earnConsent'),
  isSetting: true,
  find: () => askForEarnConsent(),
});
