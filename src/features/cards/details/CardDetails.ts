import {
  decimalZeroIfMissing,
  integerZeroIfMissing,
  record,
  textOrEmpty,
  textOrNull,
} from '@/lib/read';

/**
 * All data of a card and its holder. The exchange sends it only after verification. It must never
 * be stored, cached or logged, or be part of a URL.
 */
export const readCardDetails = record({
  /** With all digits. */
  cardNumber: textOrEmpty,
  decryptionCvv: textOrEmpty,
  decryptionValidPeriod: textOrEmpty,
  cardBalance: decimalZeroIfMissing,
  cardConfigId: textOrNull,
  organization: textOrEmpty,
  userName: textOrEmpty,
  gender: textOrEmpty,
  birthday: textOrEmpty,
  /** Set only for personal cards. */
  occupation: textOrEmpty,
  accountPurpose: textOrEmpty,
  annualSalary: integerZeroIfMissing,
  expectedMonthlyVolume: integerZeroIfMissing,
  areaCode: textOrEmpty,
  mobile: textOrEmpty,
  email: textOrEmpty,
  country: textOrEmpty,
  town: textOrEmpty,
  address: textOrEmpty,
  postCode: textOrEmpty,
  ipAddress: textOrEmpty,
  nationality: textOrEmpty,
  idType: textOrEmpty,
  idNumber: textOrEmpty,
  idIssueDate: textOrEmpty,
  idExpiryDate: textOrEmpty,
  ssn: textOrEmpty,
});

export type CardDetails = ReturnType<typeof readCardDetails>;
