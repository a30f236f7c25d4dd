import { l10nTranslate } from '@/texts';
import { isNetworkOrServerError, RequestError } from './ApiResult';
import { failureMessageOf } from './failureMessageOf';

/**
 * Returns why data couldn't be loaded: the reason that the exchange gives, or a network error if
 * there was no response.
 */
export const loadErrorText = (error: unknown): string =>
  error instanceof RequestError && !isNetworkOrServerError(error)
    ? failureMessageOf(error)
    : l10nTranslate('common_networkError');
