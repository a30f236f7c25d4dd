import { queryOptions } from '@tanstack/react-query';
import {
  integerZeroIfMissing,
  list,
  optionalRecord,
  orElse,
  textOrEmpty,
  wholeNumber,
} from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';

const readRecord = optionalRecord({
  status: wholeNumber,
  /**
   * Permission for deposits, and for trading with other users (`c2cStatus`). 0 if the level doesn't
   * include it, null if it is unknown.
   */
  depositStatus: integerZeroIfMissing,
  c2cStatus: integerZeroIfMissing,
  /** What the user has to submit for this level: "APPLICANT_DATA,SELFIE". */
  requirementsReference: textOrEmpty,
  /** Who checks the documents: the name of an external provider, otherwise the exchange itself. */
  authConfigName: textOrEmpty,
});

/** Level of the identity verification, and the user's progress on it. */
export type IdentityRecord = ReturnType<typeof readRecord>;

/**
 * Levels are identified by their place in the list, so replace one that can't be read instead of
 * removing it.
 */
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
  // A review can end at any time, so the status is fetched whenever it is displayed.
  staleTime: 0,
  queryFn: ({ signal }) => fetchIdentityRecords(signal),
});

export const IDENTITY_STATUS = { passed: 1, underReview: 2 } as const;

/** Returns the second level. Every user has the first one. */
export const basicLevelOf = (records: readonly IdentityRecord[]): IdentityRecord | undefined =>
  records[1];

export const hasPassedIdentity = (records: readonly IdentityRecord[]): boolean =>
  basicLevelOf(records)?.status === IDENTITY_STATUS.passed;
