import type { QueryClient } from '@tanstack/react-query';
import { addressCheckQuery, payeeCheckQuery } from '@/data/addressBook';
import { balanceOf, balanceQueries } from '@/data/assets/accounts';
import { findCoin } from '@/data/markets';
import { isStillOpen, networksQuery } from '@/data/networks';
import { allowanceQuery, withdrawalCostsQuery } from '@/data/withdrawals';
import { toDecimalOrZero } from '@/lib/decimal';
import { findAmountProblem, maxWithdrawal } from '@/lib/withdrawals';
import { withTimeout } from '@/lib/withTimeout';
import { balanceAndAllowance, networkTerms, paymentTerms } from '../form/withdrawalTerms';
import { toAddressTarget, type Withdrawal } from '../Withdrawal';

const TIMEOUT_MS = 5000;

/**
 * Returns undefined if the request fails or takes too long. Missing data must not rule out another
 * try.
 */
const undefinedOnFailure = <T>(request: Promise<T>): Promise<T | undefined> =>
  withTimeout(request, TIMEOUT_MS).catch(() => undefined);

async function fetchCurrentTerms(withdrawal: Withdrawal, client: QueryClient) {
  const { coin, kind } = withdrawal;
  const precision = findCoin(coin)?.showPrecision;
  const selectedNetwork = kind === 'chain' ? withdrawal.network : null;
  const [costs, accounts, networks] = await Promise.all([
    undefinedOnFailure(client.fetchQuery(withdrawalCostsQuery(selectedNetwork?.name || coin))),
    undefinedOnFailure(client.fetchQuery(balanceQueries.spot)),
    selectedNetwork && undefinedOnFailure(client.fetchQuery(networksQuery('withdraw', coin))),
  ]);
  const balance = balanceOf(accounts, coin);
  const network = networks?.find(({ name }) => name === selectedNetwork?.name) ?? selectedNetwork;
  return {
    balance,
    isOpen: !selectedNetwork || !networks || isStillOpen(selectedNetwork, networks, 'withdraw'),
    terms: network
      ? networkTerms(network, { costs, precision })
      : paymentTerms(balance, { costs, precision }),
  };
}

/** Query options that ignore cached responses. */
const UNCACHED = { staleTime: 0, retry: false };

const checkTarget = (withdrawal: Withdrawal, client: QueryClient) =>
  withdrawal.kind === 'chain'
    ? client.fetchQuery({ ...addressCheckQuery(toAddressTarget(withdrawal)), ...UNCACHED })
    : client.fetchQuery({ ...payeeCheckQuery(withdrawal.contact), ...UNCACHED });

/**
 * Returns whether a refused withdrawal could succeed with other verification codes. The exchange
 * doesn't say whether the codes were wrong or something has changed since the user filled in the
 * form, so target, fee, limits, balance and allowance are checked again.
 */
export async function isStillPossible(
  withdrawal: Withdrawal,
  client: QueryClient,
): Promise<boolean> {
  const [{ balance, isOpen, terms }, allowance, target] = await Promise.all([
    fetchCurrentTerms(withdrawal, client),
    undefinedOnFailure(client.fetchQuery(allowanceQuery(withdrawal.coin))),
    undefinedOnFailure(checkTarget(withdrawal, client)),
  ]);
  if (target?.isAccepted === false) return false;
  const fee = toDecimalOrZero(withdrawal.fee);
  if (!isOpen || terms.fee?.eq(fee) === false) return false;
  const amountWithFee = toDecimalOrZero(withdrawal.amount).plus(fee);
  const maxAmount = maxWithdrawal(balanceAndAllowance(balance, allowance), terms);
  return !findAmountProblem(amountWithFee, maxAmount, terms);
}
