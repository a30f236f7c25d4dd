import { queryOptions } from '@tanstack/react-query';
import { integerOrZero, list, optionalRecord, orElse, textOrEmpty, wholeNumber } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';

const readRecord = optionalRecord({
  status: wholeNumber,
  /** 0 where the level doesn't allow it. */
  depositStatus: integerOrZero,
  c2cStatus: integerOrZero,
  /** What the level asks for: "APPLICANT_DATA,SELFIE". */
  requirementsReference: textOrEmpty,
  /** Who looks at the papers. */
  authConfigName: textOrEmpty,
});

/** A level of the identity check, and how far the user has come with it. */
export type IdentityRecord = ReturnType<typeof readRecord>;

/** Levels are known by their places: one that can't be read keeps its own. */
const readRecords = orElse(list(orElse(readRecord, readRecord({}))), []);

export const fetchIdentityRecords = async (signal?: AbortSignal) =>
  dataOrThrow(
    await post('/spot/api/sumsub/getAuthRecord', {
      body: {},
      read: readRecords,
      ...(signal && { signal }),
    }),
    [],
  );

export const identityRecordsQuery = queryOptions({
  queryKey: ['identityRecords'],
  // A review ends at any time, and whoever looks wants to know.
  staleTime: 0,
  queryFn: ({ signal }) => fetchIdentityRecords(signal),
});

export const IDENTITY_STATUS = { passed: 1, underReview: 2 } as const;

/** The second one, as the first is everybody's. */
export const basicLevelOf = (records: readonly IdentityRecord[]): IdentityRecord | undefined =>
  records[1];

export const hasPassedIdentity = (records: readonly IdentityRecord[]): boolean =>
  basicLevelOf(records)?.status === IDENTITY_STATUS.passed;
