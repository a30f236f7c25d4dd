import { queryOptions } from '@tanstack/react-query';
import { list, type Reader, textOrEmpty } from '@/lib/read';
import { dataOrThrow, get, untilLoaded } from '@/net/http';
import type { LocaleTag } from '@/texts';

const MOST_QUESTIONS = 7;

const readQuestions: Reader<readonly string[]> = (value) =>
  list(textOrEmpty)(value)
    .filter((question) => question.trim())
    .slice(0, MOST_QUESTIONS);

/** In the language of the app. */
export const quickQuestions = (locale: LocaleTag) =>
  queryOptions({
    queryKey: ['assistant', 'quickQuestions', locale],
    queryFn: ({ signal }) =>
      get('/operations/api/ai_quick_question/question/list', { read: readQuestions, signal }).then(
        (answer) => dataOrThrow(answer, []),
      ),
    staleTime: Number.POSITIVE_INFINITY,
    ...untilLoaded,
  });
