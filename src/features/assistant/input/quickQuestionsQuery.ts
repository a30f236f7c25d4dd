import { queryOptions } from '@tanstack/react-query';
import type { Reader } from '@/lib/read';
import {
  dataOrThrow,
  get,
  isNetworkOrServerError,
  responseIsSuccess,
  retryUntilLoaded,
} from '@/net/http';
import type { LocaleTag } from '@/texts';

const MAX_QUESTIONS = 7;

const readQuestions: Reader<readonly string[]> = (value) =>
  (Array.isArray(value) ? value : [])
    .filter(
      (question): question is string => typeof question === 'string' && question.trim() !== '',
    )
    .slice(0, MAX_QUESTIONS);

/** Common questions in the language of the app. Loaded once per language. */
export const quickQuestionsQuery = (locale: LocaleTag) =>
  queryOptions({
    queryKey: ['assistant', 'quickQuestions', locale],
    async queryFn({ signal }) {
      const path = '/operations/api/ai_quick_question/question/list';
      const response = await get(path, { read: readQuestions, signal });
      // If the exchange refuses the request, there are no questions to show. Only a missing
      // response is worth another attempt.
      return responseIsSuccess(response) || isNetworkOrServerError(response)
        ? dataOrThrow(response, [])
        : [];
    },
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: Number.POSITIVE_INFINITY,
    ...retryUntilLoaded,
  });
