import { l10nTranslate } from '@/texts';
import { isNetworkOrServerError, RequestError } from './ApiResult';
import { failureMessageOf } from './failureMessageOf';

/**
 * Returns why data couldn't be loaded: the exchange's reason if it has refused the request,
 * otherwise a network error.
 */
export const loadErrorText = (error: unknown): string =>
  error instanceof RequestError && !isNetworkOrServerError(error)
    ? failureMessageOf(error)
    : l10nTranslate('common_networkError');
