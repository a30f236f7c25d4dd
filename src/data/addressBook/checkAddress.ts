import { queryOptions } from '@tanstack/react-query';
import { flagOrFalse, idOrEmpty, integerOrNull, type Reader, record } from '@/lib/read';
import {
  type ApiResult,
  isUnanswered,
  post,
  RequestError,
  reasonOf,
  responseIsSuccess,
  soonForgotten,
} from '@/net/http';
import { l10nTranslate } from '@/texts';
import { type KnownPayee, namedPayee } from './KnownPayee';
import { PAYEE, sentKind } from './payees';

/** What spares a proof later is offered by a plain yes only. */
const isPlainYes: Reader<boolean> = (value) => value === true;

const readVerdict = record({
  /** It stands in the address book already. */
  exists: flagOrFalse,
  addressId: idOrEmpty,
  trustType: integerOrNull,
  /** What the confirmation may offer. */
  showAddAddress: isPlainYes,
  showAddressLabel: isPlainYes,
  showAddressRemark: isPlainYes,
  showTrustAddress: isPlainYes,
});

export type AddressVerdict = ReturnType<typeof readVerdict>;

/** An address as it will be sent: its parts belong together. */
export interface AddressTarget {
  /** The `showName` of the network. */
  readonly networkLabel: string;
  readonly address: string;
  readonly memo: string;
}

export type AddressAnswer =
  | { readonly isAccepted: true; readonly verdict: AddressVerdict | null }
  | { readonly isAccepted: false; readonly message: string };

/** A lost answer says nothing about the address, nor does a block: it is asked for again. */
function answerOf(result: ApiResult<AddressVerdict>): AddressAnswer {
  if (responseIsSuccess(result)) return { isAccepted: true, verdict: result.data };
  if (isUnanswered(result)) throw new RequestError(result.code, result.msg);
  return {
    isAccepted: false,
    message: reasonOf(result, l10nTranslate('assets_dwAddressFormatError')),
  };
}

export const ADDRESS_CHECK = ['addressCheck'];

/** What the exchange says to exactly this network, address and memo. */
export const addressCheckQuery = ({ networkLabel, address, memo }: AddressTarget) =>
  queryOptions({
    ...soonForgotten,
    queryKey: [...ADDRESS_CHECK, networkLabel, address, memo],
    retry: true,
    retryDelay: 3000,
    queryFn: async ({ signal }) =>
      answerOf(
        await post('/spot/api/addr/check_withdraw_addr_status', {
          body: { coinSymbol: networkLabel, address, memo },
          read: readVerdict,
          signal,
        }),
      ),
  });

/** The same for another user. */
export const payeeCheckQuery = (payee: Pick<KnownPayee, 'kind' | 'account' | 'dialCode'>) =>
  queryOptions({
    ...soonForgotten,
    queryKey: [...PAYEE, 'status', payee.kind, namedPayee(payee)],
    staleTime: 0,
    queryFn: async ({ signal }) =>
      answerOf(
        await post('/spot/api/inner_address/check_status', {
          body: { accountType: sentKind(payee.kind), account: namedPayee(payee) },
          read: readVerdict,
          signal,
        }),
      ),
  });
