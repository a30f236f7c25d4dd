import { queryOptions } from '@tanstack/react-query';
import { flagOrFalse, idOrEmpty, integerOrNull, type Reader, record } from '@/lib/read';
import {
  type ApiResult,
  failureMessageOf,
  isUndecided,
  post,
  RequestError,
  responseIsSuccess,
  shortCacheTime,
} from '@/net/http';
import { l10nTranslate } from '@/texts';
import { fullAccountName, type KnownPayee } from './KnownPayee';
import { accountTypeOf, PAYEE_KEY } from './payees';

/**
 * Reads an option of the confirmation page. Some let the user skip the verification later, so only
 * `true` counts.
 */
const isTrue: Reader<boolean> = (value) => value === true;

const readDetails = record({
  /** Whether the address is already in the address book. */
  exists: flagOrFalse,
  addressId: idOrEmpty,
  trustType: integerOrNull,
  /** Options that the confirmation page may offer. */
  showAddAddress: isTrue,
  showAddressLabel: isTrue,
  showAddressRemark: isTrue,
  showTrustAddress: isTrue,
});

export type AddressCheckDetails = ReturnType<typeof readDetails>;

/** Target of a withdrawal. The exchange checks all three fields together. */
export interface AddressTarget {
  /** The network's `showName`, or its `name` if it has none. */
  readonly networkLabel: string;
  readonly address: string;
  readonly memo: string;
}

export type AddressCheckResult =
  | { readonly isAccepted: true; readonly details: AddressCheckDetails | null }
  | { readonly isAccepted: false; readonly message: string };

/**
 * Throws if the response is missing or the request was blocked, so that the check is repeated.
 * Neither says anything about the address.
 */
function toCheckResult(result: ApiResult<AddressCheckDetails>): AddressCheckResult {
  if (responseIsSuccess(result)) return { isAccepted: true, details: result.data };
  if (isUndecided(result)) throw new RequestError(result.code, result.msg);
  return {
    isAccepted: false,
    message: failureMessageOf(result, l10nTranslate('assets_dwAddressFormatError')),
  };
}

export const ADDRESS_CHECK_KEY = ['addressCheck'];

/** Whether the exchange accepts this combination of network, address and memo. */
export const addressCheckQuery = ({ networkLabel, address, memo }: AddressTarget) =>
  queryOptions({
    ...shortCacheTime,
    queryKey: [...ADDRESS_CHECK_KEY, networkLabel, address, memo],
    retry: true,
    retryDelay: 3000,
    queryFn: async ({ signal }) =>
      toCheckResult(
        await post('/spot/api/addr/check_withdraw_addr_status', {
          body: { coinSymbol: networkLabel, address, memo },
          read: readDetails,
          signal,
        }),
      ),
  });

/** Whether the exchange accepts this user as a payee. */
export const payeeCheckQuery = (payee: Pick<KnownPayee, 'kind' | 'account' | 'dialCode'>) =>
  queryOptions({
    ...shortCacheTime,
    queryKey: [...PAYEE_KEY, 'status', payee.kind, fullAccountName(payee)],
    staleTime: 0,
    queryFn: async ({ signal }) =>
      toCheckResult(
        await post('/spot/api/inner_address/check_status', {
          body: { accountType: accountTypeOf(payee.kind), account: fullAccountName(payee) },
          read: readDetails,
          signal,
        }),
      ),
  });
