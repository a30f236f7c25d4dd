import { decimalOrZero, integerOrZero, record, textOrEmpty, textOrNull } from '@/lib/read';

/**
 * All that is on a card and that it was opened with, as the exchange tells it after proof. Nothing of
 * this is ever written down: no store, no cache, no log and no address holds it.
 */
export const readCardDetails = record({
  /** All of its digits. */
  cardNumber: textOrEmpty,
  decryptionCvv: textOrEmpty,
  decryptionValidPeriod: textOrEmpty,
  cardBalance: decimalOrZero,
  cardConfigId: textOrNull,
  organization: textOrEmpty,
  userName: textOrEmpty,
  gender: textOrEmpty,
  birthday: textOrEmpty,
  /** Only holders of personal cards have said it. */
  occupation: textOrEmpty,
  accountPurpose: textOrEmpty,
  annualSalary: integerOrZero,
  expectedMonthlyVolume: integerOrZero,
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
