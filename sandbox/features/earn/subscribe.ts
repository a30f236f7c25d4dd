import type { Decimal } from '@/lib/decimal';
import { checkSubscription } from '@/lib/earn';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { refusals } from '../../http/refusals';
import { averageCost } from '../../ledger/Ledger';
import { consentOf, earnAvailabilityOf, mayEarn } from './consent';
import { amountInProduct, type EarnPosition, flexiblePosition, openPosition } from './positions';
import { type EarnProduct, flexibleProduct, isFlexible, stateOf } from './products';

export const limitsOf = (exchange: Exchange, account: Account, product: EarnProduct) => ({
  minPurchaseAmount: product.minAmount,
  maxPurchaseAmount: product.maxAmount,
  positionAmount: amountInProduct(exchange, account, product),
});

/** Throws if the user can't buy this amount of the product, whichever account it is paid from. */
function checkPurchase(
  exchange: Exchange,
  account: Account,
  { product, amount }: { readonly product: EarnProduct; readonly amount: Decimal },
) {
  if (!earnAvailabilityOf(exchange).isOpen) throw refusals.earnNotOpened();
  if (!consentOf(exchange, account).isGiven) throw refusals.earnNotAgreed();
  if (stateOf(product, exchange.now()) !== 'SUBSCRIBING') throw refusals.notOnSale();
  const limits = limitsOf(exchange, account, product);
  // `amount` as the balance: the callers check the balance of the paying account.
  const problem = checkSubscription(amount, limits, amount);
  if (problem === 'lessThanMinPurchaseAmount')
    throw refusals.tooLittleToEarn(`${product.minAmount}`);
  if (problem) throw refusals.tooMuchToEarn(`${product.maxAmount}`);
}

/** Pays from the spot account. */
export function subscribe(
  exchange: Exchange,
  account: Account,
  purchase: {
    readonly product: EarnProduct;
    readonly amount: Decimal;
    readonly reinvests?: boolean;
  },
): EarnPosition {
  const { product, amount, reinvests = false } = purchase;
  checkPurchase(exchange, account, purchase);
  const { coin } = product;
  const { ledger, now } = exchange;
  if (amount.gt(ledger.available({ account, wallet: 'spot', coin })))
    throw refusals.insufficientBalance();
  const position =
    (isFlexible(product) && flexiblePosition(exchange, account, coin)) ||
    openPosition(exchange, account, { product, time: now(), reinvests });
  const spotRecords = ledger
    .recordsOf(account)
    .filter((record) => record.wallet === 'spot' && record.coin === coin);
  const shared = {
    account,
    coin,
    kind: 'earn transfer',
    isExcludedFromProfit: true,
    reference: position.id,
  } as const;
  ledger.move(
    { ...shared, wallet: 'spot', amount: amount.neg() },
    { ...shared, wallet: 'earn', amount, cost: averageCost(spotRecords) },
  );
  return position;
}

/**
 * A transfer into the earn account subscribes to the flexible product of the coin, so the same
 * checks apply.
 */
export function checkTransferIn(
  exchange: Exchange,
  account: Account,
  { coin, amount }: { readonly coin: string; readonly amount: Decimal },
) {
  const product = flexibleProduct(exchange, coin);
  if (!product || !mayEarn(exchange, account)) throw refusals.earnNotOpened();
  checkPurchase(exchange, account, { product, amount });
}
