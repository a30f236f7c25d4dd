import { queryOptions } from '@tanstack/react-query';
import { optionalRecord, ReadError, record, textOrEmpty } from '@/lib/read';
import { dataOrThrow, failureMessageOf, isUndecided, post, responseIsSuccess } from '@/net/http';

const readProfile = record({
  nickName: textOrEmpty,
  /** Empty if the exchange doesn't send it. */
  uid: textOrEmpty,
  email: textOrEmpty,
  /** Masked email address, for display to other users. */
  hideEmail: textOrEmpty,
  avatarUrl: textOrEmpty,
  qrCodeContent: textOrEmpty,
});

const readContent = optionalRecord({ qrCodeContent: textOrEmpty });

/** QR code with which other users pay this user. `qrCodeContent` is the text in the code. */
export interface ReceivingQrCode extends ReturnType<typeof readProfile> {
  /** Reason why the code doesn't ask for the selected coin; null if it does. */
  readonly failure: string | null;
}

/**
 * Returns the code that asks for a coin or, if `coinSymbol` is empty, lets the payer choose one.
 * The exchange remembers the last coin but never returns it, so the coin is set each time.
 */
export const receivingQrCodeQuery = (coinSymbol: string) =>
  queryOptions({
    queryKey: ['receivingCode', coinSymbol],
    staleTime: 0,
    queryFn: async ({ signal, client, queryKey }): Promise<ReceivingQrCode> => {
      const path = '/spot/api/inner-transfer-qrcode';
      const response = await post(`${path}/set-coinSymbol`, {
        body: { coinSymbol },
        read: readContent,
        signal,
      });
      const isSet = responseIsSuccess(response);
      // Whether the displayed code already asks for this coin. If so, and the response is missing,
      // the query fails, so that this code stays.
      const isDisplayed = client.getQueryData<ReceivingQrCode>(queryKey)?.failure === null;
      const { qrCodeContent } =
        isSet || (isDisplayed && isUndecided(response))
          ? dataOrThrow(response)
          : { qrCodeContent: '' };
      const profile = dataOrThrow(
        await post(`${path}/get-qrCode`, { body: {}, read: readProfile, signal }),
      );
      const content = qrCodeContent || profile.qrCodeContent;
      if (content === '') throw new ReadError('a code', content);
      return {
        ...profile,
        qrCodeContent: content,
        failure: isSet ? null : failureMessageOf(response),
      };
    },
  });
