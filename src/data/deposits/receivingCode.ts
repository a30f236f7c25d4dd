import { queryOptions } from '@tanstack/react-query';
import { optionalRecord, ReadError, record, textOrEmpty } from '@/lib/read';
import { dataOrThrow, isUnanswered, post, reasonOf, responseIsSuccess } from '@/net/http';

const readProfile = record({
  nickName: textOrEmpty,
  /** Empty where the exchange doesn't say it. */
  uid: textOrEmpty,
  email: textOrEmpty,
  /** As others may see it. */
  hideEmail: textOrEmpty,
  avatarUrl: textOrEmpty,
  qrCodeContent: textOrEmpty,
});

const readContent = optionalRecord({ qrCodeContent: textOrEmpty });

/** By what other users pay this one; `qrCodeContent` is what the code says. */
export interface ReceivingCode extends ReturnType<typeof readProfile> {
  /** Why it doesn't ask for that coin; null where it does. */
  readonly failure: string | null;
}

/**
 * The code that asks for a coin, or lets the payer choose one when it is empty. The exchange
 * remembers for which coin it was asked last and doesn't tell: so it is told each time.
 */
export const receivingCodeQuery = (coinSymbol: string) =>
  queryOptions({
    queryKey: ['receivingCode', coinSymbol],
    staleTime: 0,
    queryFn: async ({ signal, client, queryKey }): Promise<ReceivingCode> => {
      const path = '/spot/api/inner-transfer-qrcode';
      const set = await post(`${path}/set-coinSymbol`, {
        body: { coinSymbol },
        read: readContent,
        signal,
      });
      const isSet = responseIsSuccess(set);
      // The code on screen asks for the coin already: nobody has taken that back.
      const isKnown = client.getQueryData<ReceivingCode>(queryKey)?.failure === null;
      const { qrCodeContent } =
        isSet || (isKnown && isUnanswered(set)) ? dataOrThrow(set) : { qrCodeContent: '' };
      const profile = dataOrThrow(
        await post(`${path}/get-qrCode`, { body: {}, read: readProfile, signal }),
      );
      const content = qrCodeContent || profile.qrCodeContent;
      if (content === '') throw new ReadError('a code', content);
      return { ...profile, qrCodeContent: content, failure: isSet ? null : reasonOf(set) };
    },
  });
