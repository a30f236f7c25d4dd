import { HOLDER_STATUS } from '@/lib/cards';
import {
  integer,
  lenientList,
  oneOf,
  optional,
  orElse,
  type Reader,
  record,
  textForm,
  textOrEmpty,
} from '@/lib/read';
import { cardTypeInfo } from '../typeInfo';

/** Sums that the exchange counts as 0 while nobody has named them. */
const wholeAmount: Reader<string> = (value) => {
  const amount = orElse(integer, 0)(value);
  return amount > 0 ? String(amount) : '';
};

/** A day as "2026-05-20", also where a time follows it; "" for what is none, such as "0000-00-00". */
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
 * What is typed and chosen of a card holder, under the exchange's own names: codes for what is
 * chosen, days as "2026-05-20", "" for what is missing.
 */
export type HolderFields = ReturnType<typeof readHolderFields>;

/** The person to whom cards of one type are issued, as the exchange knows them. */
export const readCardHolderInfo = record({
  /** -1 for one who has yet to be made. */
  holderId: optional(textForm, '-1'),
  /** Null for one that the app doesn't know. */
  status: orElse(oneOf(...Object.values(HOLDER_STATUS)), null),
  ...holderFields,
  countryName: textOrEmpty,
  townName: textOrEmpty,
  /** Changes with everything that is sent in. */
  merchantOrderNo: textOrEmpty,
  /** By which the exchange tells how the making of this holder goes on. */
  createHolderOrderNo: textOrEmpty,
});

const readAreaCode = record({
  /** Such as "+49". */
  code: textForm,
  avatar: textOrEmpty,
  name: textOrEmpty,
  /** Such as "DE". */
  areaCode: textOrEmpty,
});

export const readCardTypeDetail = record({
  ...cardTypeInfo,
  holderCardVo: optional(readCardHolderInfo),
  areaCodeList: lenientList(readAreaCode),
  ip: textOrEmpty,
});

/** A kind of card with all that its form needs. */
export interface CardTypeDetail extends ReturnType<typeof readCardTypeDetail> {
  /** Its number in the shop. */
  readonly id: string;
}
