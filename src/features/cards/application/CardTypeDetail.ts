import { HOLDER_STATUS } from '@/lib/cards';
import {
  integer,
  lenientList,
  oneOf,
  optional,
  orElse,
  type Reader,
  record,
  scalarText,
  textOrEmpty,
} from '@/lib/read';
import { cardTypeInfoFields } from '../cardTypeInfo';

/** Whole amount as text, or "" if it isn't set. The exchange sends 0 in that case. */
const wholeAmount: Reader<string> = (value) => {
  const amount = orElse(integer, 0)(value);
  return amount > 0 ? String(amount) : '';
};

/**
 * Date such as "2026-05-20", also if a time follows it. "" for invalid dates such as "0000-00-00".
 */
const dayOrEmpty: Reader<string> = (value) => {
  const [, year, ...rest] = /^(\d{4})-(\d{1,2})-(\d{1,2})(?!\d)/.exec(textOrEmpty(value)) ?? [];
  const day = [year, ...rest.map((part) => part.padStart(2, '0'))].join('-');
  return Number.isNaN(Date.parse(day)) ? '' : day;
};

const holderFields = {
  firstName: textOrEmpty,
  lastName: textOrEmpty,
  gender: textOrEmpty,
  birthday: dayOrEmpty,
  occupation: textOrEmpty,
  accountPurpose: textOrEmpty,
  annualSalary: wholeAmount,
  expectedMonthlyVolume: wholeAmount,
  areaCode: textOrEmpty,
  mobile: textOrEmpty,
  email: textOrEmpty,
  country: textOrEmpty,
  town: textOrEmpty,
  address: textOrEmpty,
  postCode: textOrEmpty,
  nationality: textOrEmpty,
  idType: textOrEmpty,
  idNumber: textOrEmpty,
  idIssueDate: dayOrEmpty,
  idExpiryDate: dayOrEmpty,
  ssn: textOrEmpty,
  idFrontId: textOrEmpty,
  idFrontIdUrl: textOrEmpty,
  idBackId: textOrEmpty,
  idBackIdUrl: textOrEmpty,
  idHoldId: textOrEmpty,
  idHoldIdUrl: textOrEmpty,
};

export const readHolderFields = record(holderFields);

/**
 * Data that the cardholder types or chooses, with the exchange's field names. Choices are codes,
 * dates look like "2026-05-20", and missing values are "".
 */
export type HolderFields = ReturnType<typeof readHolderFields>;

/** Holder of all cards of one type, as stored by the exchange. */
export const readCardHolderInfo = record({
  /** "-1" if the exchange hasn't created the holder yet. */
  holderId: optional(scalarText, '-1'),
  /** Null if the app doesn't know the value. */
  status: orElse(oneOf(...Object.values(HOLDER_STATUS)), null),
  ...holderFields,
  countryName: textOrEmpty,
  townName: textOrEmpty,
  /** Changes each time the holder's data is submitted. */
  merchantOrderNo: textOrEmpty,
  /** Identifies the creation of the holder, see `holderReviewQuery`. */
  createHolderOrderNo: textOrEmpty,
});

const readAreaCode = record({
  /** Dial code, such as "+49". */
  code: scalarText,
  avatar: textOrEmpty,
  name: textOrEmpty,
  /** Country code, such as "DE". */
  areaCode: textOrEmpty,
});

export const readCardTypeDetail = record({
  ...cardTypeInfoFields,
  holderCardVo: optional(readCardHolderInfo),
  areaCodeList: lenientList(readAreaCode),
  ip: textOrEmpty,
});

/** Card type with everything that its application form needs. */
export interface CardTypeDetail extends ReturnType<typeof readCardTypeDetail> {
  /** Number of the card type in the shop. It differs from `cardTypeId`. */
  readonly id: string;
}
