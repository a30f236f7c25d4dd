import { queryOptions } from '@tanstack/react-query';
import { fetchRecords, type RecordSource, recordPages } from '@/data/paging';
import { uaTime } from '@/data/security';
import { anything, integer, lenientList, list, optional, record, text, textForm } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';

export interface QuestionType {
  readonly code: number;
  readonly value: string;
}

const readTypes = record({
  rqTypeList: lenientList(record<QuestionType>({ code: integer, value: text })),
});

export const questionTypesQuery = queryOptions({
  queryKey: ['questions', 'types'],
  queryFn: async ({ signal }) => {
    const body = { uaTime: uaTime() };
    const path = '/spot/api/question/problem_tip_list';
    return dataOrThrow(await post(path, { body, read: readTypes, signal })).rqTypeList;
  },
  staleTime: 5 * 60_000,
});

/** A question in the list. Times are in seconds. */
export interface Question {
  readonly id: number;
  readonly rqType: number;
  readonly ctime: number;
  readonly rqTypeText: string;
  readonly rqStatusText: string;
  readonly rqDescribe: string;
}

const questionSource: RecordSource<Question> = {
  path: '/spot/api/question/list_problem',
  ask: ({ page, size }) => ({ body: { uaTime: uaTime(), pageSize: size, page } }),
  list: 'rqInfoList',
  read: record<Question>({
    id: integer,
    rqType: integer,
    ctime: integer,
    rqTypeText: text,
    rqStatusText: text,
    rqDescribe: text,
  }),
  firstPage: 0,
  size: 30,
};

/** The latest ones. */
export const fetchQuestions = async () => (await fetchRecords(questionSource)).items;

/** The user's own questions, the latest first. */
export const questionsQuery = recordPages({
  queryKey: ['questions', 'list'],
  idOf: ({ id }) => id,
  ...questionSource,
});

/** Something that the user or the support has said. */
export interface Reply {
  readonly id: number;
  readonly userType: number;
  readonly replayContent: string;
  readonly ctime: number;
}

const readReplies = lenientList(
  record<Reply>({
    id: optional(integer, 0),
    userType: optional(integer, 0),
    replayContent: optional(text, ''),
    ctime: optional(integer, 0),
  }),
);

const readDetails = record({
  rqInfo: record({
    id: optional(integer, 0),
    rqTypeName: optional(text, ''),
    rqStatusName: optional(text, ''),
    rqDescribe: optional(text, ''),
    ctime: optional(integer, 0),
    imageDataStrs: optional(list(textForm), []),
  }),
  rqReplyList: optional(readReplies, []),
});

export type QuestionDetails = ReturnType<typeof readDetails>;

const SUPPORT = 1;
export const isFromSupport = ({ userType }: Reply) => userType === SUPPORT;

export async function fetchQuestion(id: number, signal?: AbortSignal): Promise<QuestionDetails> {
  const body = { uaTime: uaTime(), id: String(id) };
  const path = '/spot/api/question/details_problem';
  return dataOrThrow(await post(path, { body, read: readDetails, signal }));
}

/** A question with all that has been said since. */
export const questionQuery = (id: number) =>
  queryOptions({
    queryKey: ['questions', 'details', id],
    queryFn: ({ signal }) => fetchQuestion(id, signal),
    staleTime: 0,
  });

export const deleteQuestion = (id: number) =>
  post('/spot/api/question/delete_problem', { body: { id, uaTime: uaTime() }, read: anything });
