/*
 * Reads everything the support pages need from the exchange: question types, the list of
 * questions, and one question with its replies; it also deletes questions. Each answer passes
 * through a reader that gives it the declared shape before other code sees it. The plain fetch
 * functions serve the look-ups after sending, the query objects serve the pages, and both share
 * the same sources.
 */
import { queryOptions } from '@tanstack/react-query';
import { fetchRecords, pagedRecordsQuery, type RecordSource } from '@/data/paging';
import { deviceTime } from '@/data/security';
import {
  anything,
  idOrEmpty,
  integer,
  lenientList,
  optional,
  optionalRecord,
  record,
  scalarText,
  text,
  textOrEmpty,
  timeOrZero,
  toNumericId,
  wholeNumber,
} from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';

export interface QuestionType {
  /**
   * Becomes 0 if the exchange sends none. It identifies the type in the form and is sent with a
   * new question.
   */
  readonly code: number;
  readonly value: string;
}

const readTypes = optionalRecord({
  rqTypeList: lenientList(record<QuestionType>({ code: optional(integer, 0), value: text })),
});

export const questionTypesQuery = queryOptions({
  queryKey: ['questions', 'types'],
  queryFn: async ({ signal }) => {
    const body = { uaTime: deviceTime() };
    const path = '/spot/api/question/problem_tip_list';
    return dataOrThrow(await post(path, { body, read: readTypes, signal })).rqTypeList;
  },
  staleTime: 5 * 60_000,
});

/** A question in the list. `ctime` is 0 if unknown. */
export interface Question {
  /** Empty if the exchange sends none. The question then can't be opened or deleted. */
  readonly id: string;
  /** Position in the list, see `RecordSource.read`. Identifies a question without an ID. */
  readonly place: number;
  /**
   * Has to be comparable with `QuestionType.code`, since the look-up finds a sent question by it.
   */
  readonly rqType: number;
  readonly ctime: number;
  readonly rqTypeText: string;
  readonly rqStatusText: string;
  readonly rqDescribe: string;
}

const readQuestion = record<Omit<Question, 'place'>>({
  id: idOrEmpty,
  rqType: wholeNumber,
  ctime: timeOrZero,
  rqTypeText: textOrEmpty,
  rqStatusText: textOrEmpty,
  rqDescribe: textOrEmpty,
});

/**
 * Shared by `fetchQuestions` and `questionsQuery`, so a change here affects both the look-up and
 * the visible list. Pages are counted from 0, with 30 questions requested for each.
 */
const questionSource: RecordSource<Question> = {
  path: '/spot/api/question/list_problem',
  request: ({ page, size }) => ({ body: { uaTime: deviceTime(), pageSize: size, page } }),
  listField: 'rqInfoList',
  // `place` isn't part of the answer, so it is added after reading. That is why `readQuestion`
  // omits it from its type.
  read: (value, place) => ({ ...readQuestion(value), place }),
  firstPage: 0,
  size: 30,
};

/** Loads the latest questions. */
export const fetchQuestions = async () => (await fetchRecords(questionSource)).items;

/** The user's own questions, the latest first. */
export const questionsQuery = pagedRecordsQuery({
  queryKey: ['questions', 'list'],
  idOf: ({ id }) => id,
  ...questionSource,
});

/** Message from the user or from support. */
export interface Reply {
  /**
   * May be empty. The conversation then uses the index as the key, and the look-up the time.
   */
  readonly id: string;
  readonly userType: number;
  readonly replayContent: string;
  readonly ctime: number;
}

const readReplies = lenientList(
  record<Reply>({
    id: idOrEmpty,
    userType: wholeNumber,
    replayContent: textOrEmpty,
    ctime: timeOrZero,
  }),
);

const readDetails = record({
  rqInfo: record({
    id: idOrEmpty,
    rqTypeName: textOrEmpty,
    rqStatusName: textOrEmpty,
    rqDescribe: textOrEmpty,
    ctime: timeOrZero,
    imageDataStrs: lenientList(scalarText),
  }),
  rqReplyList: readReplies,
});

export type QuestionDetails = ReturnType<typeof readDetails>;

/**
 * Any other `userType` counts as a message of the user, both for the bubbles and for the look-up.
 */
const SUPPORT = 1;
export const isFromSupport = ({ userType }: Reply) => userType === SUPPORT;

/**
 * Throws if the exchange gives no usable data, so callers get either complete details or an error.
 * Only the query passes a signal; the look-up runs without one.
 */
export async function fetchQuestion(id: string, signal?: AbortSignal): Promise<QuestionDetails> {
  const body = { uaTime: deviceTime(), id };
  const path = '/spot/api/question/details_problem';
  return dataOrThrow(await post(path, { body, read: readDetails, signal }));
}

/** A question with all messages that followed. */
export const questionQuery = (id: string) =>
  queryOptions({
    queryKey: ['questions', 'details', id],
    // With a `staleTime` of 0, cached details are outdated at once and load again when the
    // conversation is opened, which brings new replies.
    queryFn: ({ signal }) => fetchQuestion(id, signal),
    staleTime: 0,
  });

/**
 * Returns the answer as it is, without `dataOrThrow`, so the caller has to check whether it
 * succeeded. The ID goes out in numeric form here, unlike in `fetchQuestion`.
 */
export const deleteQuestion = (id: string) =>
  post('/spot/api/question/delete_problem', {
    body: { id: toNumericId(id), uaTime: deviceTime() },
    read: anything,
  });
