import { queryOptions } from '@tanstack/react-query';
import type { Reader } from '@/lib/read';
import { dataOrThrow, get, isLost, responseIsSuccess, untilLoaded } from '@/net/http';
import type { LocaleTag } from '@/texts';

const MOST_QUESTIONS = 7;

const readQuestions: Reader<readonly string[]> = (value) =>
  (Array.isArray(value) ? value : [])
    .filter((one): one is string => typeof one === 'string' && one.trim() !== '')
    .slice(0, MOST_QUESTIONS);

/** In the language of the app: they are asked for once in each. */
export const quickQuestions = (locale: LocaleTag) =>
  queryOptions({
    queryKey: ['assistant', 'quickQuestions', locale],
    async queryFn({ signal }) {
      const path = '/operations/api/ai_quick_question/question/list';
      const answer = await get(path, { read: readQuestions, signal });
      // An exchange that refuses them has none.
      return responseIsSuccess(answer) || isLost(answer) ? dataOrThrow(answer, []) : [];
    },
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: Number.POSITIVE_INFINITY,
    ...untilLoaded,
  });
