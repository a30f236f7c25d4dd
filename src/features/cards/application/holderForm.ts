import { EMAIL_ADDRESS } from '@/data/auth';
import { type CardCosts, type HolderField, isLongEnough } from '@/lib/cards';
import { sentId } from '@/lib/read';
import { type CardTypeDetail, type HolderFields, readHolderFields } from './CardTypeDetail';

/** What the exchange knows of the holder; null for a first card of this type. */
export const knownFields = ({ holderCardVo }: CardTypeDetail): HolderFields | null =>
  holderCardVo && readHolderFields(holderCardVo);

export const firstFields = (type: CardTypeDetail): HolderFields =>
  knownFields(type) ?? readHolderFields({});

/** Nothing has been sent in yet: also of a holder who has yet to be made there can be something. */
export const isUnknown = (type: CardTypeDetail): boolean =>
  Object.values(firstFields(type)).every((text) => text === '');

/** Stand in their fields, and are sent, until somebody writes something else. */
export const USUAL_TEXTS = {
  accountPurpose: 'Living Expense',
  annualSalary: '30000',
  expectedMonthlyVolume: '1000',
} as const;

export type UsualField = keyof typeof USUAL_TEXTS;
const USUAL_FIELDS = Object.keys(USUAL_TEXTS) as UsualField[];

const areWritten = (fields: HolderFields, names: readonly HolderField[]) =>
  names.every((name) => isLongEnough(name, fields[name]));

const areThere = (fields: HolderFields, names: readonly (keyof HolderFields)[]) =>
  names.every((name) => fields[name] !== '');

const hasAddress = (fields: HolderFields) =>
  areWritten(fields, ['firstName', 'lastName', 'mobile', 'email', 'address', 'postCode']) &&
  areThere(fields, ['birthday', 'areaCode', 'country']) &&
  EMAIL_ADDRESS.test(fields.email);

/** All that a business card needs. */
export const isBusinessHolder = (fields: HolderFields) =>
  hasAddress(fields) && areThere(fields, ['town']);

/** The first step of a personal card. */
export const isPerson = (fields: HolderFields) =>
  hasAddress(fields) &&
  areThere(fields, ['gender', 'occupation']) &&
  areWritten(
    fields,
    USUAL_FIELDS.filter((name) => fields[name]),
  );

/** The second step: what stands in the holder's papers, and their photos. */
export const hasPapers = (fields: HolderFields) =>
  areWritten(fields, ['idNumber']) &&
  areThere(fields, ['nationality', 'idType', 'idIssueDate', 'idExpiryDate']) &&
  areThere(fields, ['idFrontIdUrl', 'idBackIdUrl', 'idHoldIdUrl']);

/** The page without steps asks for less: a mobile number can be left out. */
export const isShortHolder = (fields: HolderFields) =>
  areThere(fields, ['areaCode', 'firstName', 'lastName', 'postCode', 'country', 'town']) &&
  areThere(fields, ['address', 'birthday']) &&
  EMAIL_ADDRESS.test(fields.email);

const PERSON = [
  'firstName',
  'lastName',
  'birthday',
  'areaCode',
  'mobile',
  'email',
  'country',
  'town',
  'address',
  'postCode',
] as const satisfies readonly (keyof HolderFields)[];

/** A photo is the same by its id: its address can change. */
const PAPERS = [
  'gender',
  'occupation',
  'accountPurpose',
  'annualSalary',
  'expectedMonthlyVolume',
  'nationality',
  'idType',
  'idNumber',
  'idIssueDate',
  'idExpiryDate',
  'ssn',
  'idFrontId',
  'idBackId',
  'idHoldId',
] as const satisfies readonly (keyof HolderFields)[];

export type SentField = (typeof PERSON | typeof PAPERS)[number];

/**
 * In what the exchange knows the holder otherwise than he was written: an earlier request may have
 * arrived, and nothing of him can be changed any more. What it leaves out doesn't count.
 */
export function differencesOf(
  type: CardTypeDetail,
  written: HolderFields,
  isPersonal: boolean,
): readonly SentField[] {
  // Issuers write names in capitals.
  const plain = (text: string) => text.trim().toUpperCase();
  const sent: readonly SentField[] = isPersonal ? [...PERSON, ...PAPERS] : PERSON;
  return sent.filter((name) => {
    const known = type.holderCardVo?.[name];
    const usual = (USUAL_TEXTS as Partial<HolderFields>)[name] ?? '';
    return known && plain(known) !== plain(written[name] || usual);
  });
}

const personOf = (fields: HolderFields) => ({
  firstName: fields.firstName,
  lastName: fields.lastName,
  birthday: fields.birthday,
  areaCode: fields.areaCode,
  mobile: fields.mobile,
  email: fields.email,
  country: fields.country,
  town: fields.town || null,
  address: fields.address,
  postCode: fields.postCode,
});

const wholeNumber = (text: string) => (/^\d+$/.test(text) ? Number(text) : 0);

/** The exchange takes some of it under other names than it answers. */
const papersOf = (fields: HolderFields, { ip, holderCardVo }: CardTypeDetail) => ({
  gender: fields.gender,
  occupation: fields.occupation,
  accountPurpose: fields.accountPurpose || USUAL_TEXTS.accountPurpose,
  annualSalary: wholeNumber(fields.annualSalary || USUAL_TEXTS.annualSalary),
  expectedMonthlyVolume: wholeNumber(
    fields.expectedMonthlyVolume || USUAL_TEXTS.expectedMonthlyVolume,
  ),
  ipAddress: ipAddress(ip),
  nationality: fields.nationality,
  idType: fields.idType,
  idNumber: fields.idNumber,
  issueDate: fields.idIssueDate,
  idNoExpiryDate: fields.idExpiryDate,
  ssn: fields.ssn,
  idFrontId: fields.idFrontId,
  idFrontUrl: fields.idFrontIdUrl,
  idBackId: fields.idBackId,
  idBackIdUrl: fields.idBackIdUrl,
  idHoldId: fields.idHoldId,
  idHoldIdUrl: fields.idHoldIdUrl,
  merchantOrderNo: holderCardVo?.merchantOrderNo ?? '',
});

/** Where the user is, as the exchange sees it. */
export const ipAddress = (ip: string) => ip || '127.0.0.1';

/** The body of `saveHolderInfo`. Whoever applies for a personal card sends papers too. */
export const holderBody = (type: CardTypeDetail, fields: HolderFields, isPersonal: boolean) => ({
  holderId: knownHolderId(type),
  cardTypeId: sentId(type.cardTypeId),
  ...personOf(fields),
  cardModel: type.cardModel,
  ...(isPersonal && papersOf(fields, type)),
});

const NOBODY = '-1';

/** Until the exchange has made a holder, all that is written about him can be changed. */
export const knowsHolder = ({ holderCardVo }: CardTypeDetail): boolean =>
  (holderCardVo?.holderId ?? NOBODY) !== NOBODY;

const knownHolderId = (type: CardTypeDetail): string | number | null =>
  knowsHolder(type) ? sentId(type.holderCardVo?.holderId ?? NOBODY) : null;

/** What is paid, as the user has confirmed it. The exchange takes it as numbers. */
const paymentOf = (type: CardTypeDetail, { amount, fee, price, total }: CardCosts) => ({
  cardTypeId: sentId(type.cardTypeId),
  symbol: 'USDT',
  rechargeAmount: amount.toNumber(),
  fee: fee.toNumber(),
  // To the exchange a price is a text of its own.
  cardPrice: type.openCardAmount ?? price.toString(),
  openCardTotalAmount: total.toNumber(),
});

/** The body of `openCard`, which makes the holder too. */
export const shortOpeningBody = (type: CardTypeDetail, fields: HolderFields, costs: CardCosts) => ({
  ...personOf(fields),
  ...paymentOf(type, costs),
});

/** The body of `openCardRecharge`, for a holder who is there already. */
export const openingBody = (type: CardTypeDetail, fields: HolderFields, costs: CardCosts) => ({
  ...shortOpeningBody(type, fields, costs),
  holderId: knownHolderId(type) ?? sentId(NOBODY),
  originalMerchantOrderNo: type.holderCardVo?.merchantOrderNo ?? '',
  merchantOrderNo: type.holderCardVo?.createHolderOrderNo ?? '',
});
