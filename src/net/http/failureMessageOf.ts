import { l10nTranslate } from '@/texts';
import { responseIsSuccess } from './ApiResult';
import { isShownElsewhere } from './handleResponseCodes';

/** Result of a request, or the refusal of an action. */
type ResultWithMessage = { readonly code: string } & (
  | { readonly msg: string }
  | { readonly message: string }
);

/**
 * Returns the message for the user if a request has failed: `showToast(failureMessageOf(result))`.
 * If the exchange gives no reason, this is `defaultMessage` or a general error. For a success
 * without the expected data, it is only `defaultMessage`. Empty if the user has already been
 * informed, or has cancelled the request.
 */
export function failureMessageOf(result: ResultWithMessage, defaultMessage?: string): string {
  if (responseIsSuccess(result)) return defaultMessage ?? '';
  const message = 'msg' in result ? result.msg : result.message;
  if (message || result.code === '-1' || isShownElsewhere(result.code)) return message;
  return defaultMessage ?? l10nTranslate('common_unknownError');
}
