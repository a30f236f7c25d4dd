import { l10nTranslate } from '@/texts';
import { isLost, RequestError } from './ApiResult';
import { reasonOf } from './reasonOf';

/** Why something couldn't be looked at: in the exchange's words, unless the answer was lost. */
export const failureText = (error: unknown): string =>
  error instanceof RequestError && !isLost(error)
    ? reasonOf(error)
    : l10nTranslate('common_networkError');
