import { checkEarnConsent } from '@/data/assets/accountFeatures';
import { coinLabel, formatAmountAndCoin } from '@/data/assets/display';
import { defineLookUp, isCreatedWithin, joinTitleAndText, titleWith } from '@/data/sending';
import type { DateRange } from '@/lib/dates';
import { toDecimalOrZero } from '@/lib/decimal';
import { isFullRedemption } from '@/lib/earn';
import { formatCoinAmount } from '@/lib/numbers';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import type { EarnProductType } from './EarnProduct';
import { fetchAutoSubscription, fetchPositions } from './queries';
import { type EarnRecordFilter, earnRecordTime, fetchEarnRecords } from './records';

const openRecords = () => push('/assetsTransaction', { type: 'earn' });

const MAX_RECORDS = 100;

async function fetchRecordsIn(time: DateRange, filter: Omit<EarnRecordFilter, 'start' | 'end'>) {
  const { items } = await fetchEarnRecords({ ...filter, ...time }, { page: 1, size: MAX_RECORDS });
  return items.filter(
    (record) => isCreatedWithin(time, earnRecordTime(record)) && record.status !== 'FAILED',
  );
}

export interface RequestedSubscription {
  readonly coin: string;
  readonly amount: string;
  readonly productType: EarnProductType | null;
  readonly productId: string;
  /** Older versions of the app have only stored the product's name. */
  readonly shown?: string | { readonly product: string; readonly isAutomatic: boolean };
}

function subscriptionTitle({ coin, amount, productType, shown }: RequestedSubscription): string {
  const title = l10nTranslate('sending_earnSubscription', formatAmountAndCoin({ coin, amount }));
  if (typeof shown !== 'object') return titleWith(title, shown);
  const labelKey = productType === 'FIXED' ? 'assets_autoReinvest' : 'sending_earnSwitch';
  const onOrOffText = l10nTranslate(shown.isAutomatic ? 'mine_open' : 'mine_close');
  return titleWith(title, shown.product, joinTitleAndText(l10nTranslate(labelKey), onOrOffText));
}

export const earnSubscriptionLookUp = defineLookUp('earnSubscription', {
  title: subscriptionTitle,
  openRecords,
  async find({ coin, amount, productType, productId }, time) {
    const records = (await fetchRecordsIn(time, { kind: 'subscribe', coin })).filter(
      (record) =>
        // The product type may be missing in the request or in the record.
        (!productType || !record.productType || record.productType === productType) &&
        toDecimalOrZero(record.amount).eq(amount),
    );
    if (records.length === 0) return [];
    // A record contains the ID of the position, but not of the product. Ignore records of positions
    // in other products.
    const others = (await fetchPositions())
      .filter((position) => position.productId && position.productId !== productId)
      .map(({ positionId }) => positionId);
    return records
      .filter(({ positionId }) => !positionId || !others.includes(positionId))
      .map(({ id }) => id);
  },
});

export interface RequestedRedemption {
  readonly positionId: string;
  readonly amount: string;
  /** Older versions of the app have only stored the coin. */
  readonly shown?: string | { readonly coin: string; readonly product: string };
}

function redemptionText({ amount, shown }: RequestedRedemption): string | undefined {
  const { coin, product = '' } = typeof shown === 'object' ? shown : { coin: shown };
  const amountText = coin && formatCoinAmount(amount, coinLabel(coin));
  return amountText && product ? joinTitleAndText(product, amountText) : amountText;
}

/** Formats "Earn redemption (30 days: 100 USDT, Flexible: 0.1 BTC)". */
const redemptionTitle = (redemptions: readonly RequestedRedemption[]): string =>
  titleWith(l10nTranslate('sending_earnRedemption'), ...redemptions.map(redemptionText));

/**
 * Returns the IDs of the matching records, only for the position that has the fewest. The list is
 * empty if one of the positions has no record, as its redemption may have been refused.
 */
async function findRedemptionRecords(redemptions: readonly RequestedRedemption[], time: DateRange) {
  const found = await Promise.all(
    redemptions.map(async ({ positionId, amount }) => {
      const records = await fetchRecordsIn(time, { kind: 'principalRepay', positionId });
      return records
        .filter((record) =>
          isFullRedemption(toDecimalOrZero(amount), toDecimalOrZero(record.amount)),
        )
        .map(({ id }) => id);
    }),
  );
  return found.reduce((fewest, ids) => (ids.length < fewest.length ? ids : fewest));
}

export const earnRedemptionLookUp = defineLookUp('earnRedemption', {
  title: redemptionTitle,
  openRecords,
  find: findRedemptionRecords,
});

/** Without `coin`, the change applies to all coins, including those that are listed later. */
export interface AutoSubscriptionChange {
  readonly coin?: string;
  readonly isOn: boolean;
}

export const autoSubscriptionLookUp = defineLookUp('earnAutoSubscription', {
  title: ({ coin, isOn }: AutoSubscriptionChange) =>
    titleWith(
      l10nTranslate('sending_earnSwitch'),
      coin && coinLabel(coin),
      l10nTranslate(isOn ? 'mine_open' : 'mine_close'),
    ),
  isSetting: true,
  async find({ coin, isOn }) {
    const { globalEnabled, symbols } = await fetchAutoSubscription();
    if (coin !== undefined) {
      const coinSetting = symbols.find(({ symbol }) => symbol === coin);
      return (coinSetting?.enabled ?? globalEnabled) === isOn;
    }
    // The setting for all coins may be off while it is on for some coins.
    return isOn ? globalEnabled : !globalEnabled && !symbols.some(({ enabled }) => enabled);
  },
});

export const earnConsentLookUp = defineLookUp('earnConsent', {
  title: () => l10nTranslate('sending_earnConsent'),
  isSetting: true,
  find: () => checkEarnConsent(),
});
