import {
  HOLDER_STATUS,
  type HolderField,
  type HolderStatus,
  isHolderLocked,
  isLongEnough,
  latestAllowedBirthday,
} from '@/lib/cards';
import { DAY } from '@/lib/dates';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { badParameter, dateField, optionalText, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { hasPassedIdentity, identityOf } from '../identity/identityOf';
import { signedPhotoUrl } from '../identity/photos';
import { defineAccountState, defineExchangeState } from '../state';
import { type CardType, findTypeByNumber } from './cardTypes';
import { outcomesOf } from './outcomes';
import { isKnownCity, isKnownCountry, isKnownDialCode, isKnownOccupation } from './places';

/** Person that the user's cards of one type are issued to. */
export interface Holder {
  readonly id: number;
  readonly type: CardType;
  state: HolderStatus;
  reviewStartedAt: number;
  fields: Readonly<Record<string, string | number>>;
  /** Paths of the uploaded photos by field name: `idFrontId`, `idBackId` and `idHoldId`. */
  photos: Readonly<Record<string, string>>;
  /** Order number of the latest submission of the holder's data. */
  orderNo: string;
  /**
   * Order number under which the issuer creates the holder of a business card. Empty until the user
   * applies for the first card.
   */
  creationNo: string;
}

export const holdersOf = defineAccountState('card holders', () => [] as Holder[]);

const lastNumber = defineExchangeState('last card order', () => ({ value: 600_000 }));

export function nextSerialNumber(exchange: Exchange): number {
  const last = lastNumber(exchange);
  last.value += 1;
  return last.value;
}

export const holderOf = (exchange: Exchange, account: Account, type: CardType) =>
  holdersOf(exchange, account).find((holder) => holder.type === type);

const TEXT_FIELDS = ['firstName', 'lastName', 'mobile', 'email', 'address', 'postCode'] as const;
const IDENTITY_TEXT_FIELDS = ['accountPurpose', 'idNumber'] as const;
const ID_TYPES = ['PASSPORT', 'HK_HKID', 'DLN', 'GOVERNMENT_ISSUED_ID_CARD'];

const checkField = (name: string, isValid: boolean) => {
  if (!isValid) throw badParameter(name);
};

function readTexts(body: Record<string, unknown>, names: readonly HolderField[]) {
  return Object.fromEntries(
    names.map((name) => {
      const text = textField(body, name);
      checkField(name, isLongEnough(name, text));
      return [name, text];
    }),
  );
}

/** Reads and validates birthday, place of residence and contact data. */
function readPerson({ exchange, body }: SignedInCall) {
  const [country, town] = [textField(body, 'country'), optionalText(body, 'town') ?? ''];
  const [areaCode, birthday] = [textField(body, 'areaCode'), textField(body, 'birthday')];
  checkField('areaCode', isKnownDialCode(areaCode));
  checkField('country', isKnownCountry(country));
  checkField('town', town === '' || isKnownCity(country, town));
  // Adds a tolerance, because it may already be tomorrow in the user's time zone.
  if (
    dateField(body, 'birthday') >
    latestAllowedBirthday(new Date(exchange.now())).getTime() + 2 * DAY
  ) {
    throw refusals.holderTooYoung();
  }
  checkField('email', /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(String(body.email)));
  return { areaCode, country, town, birthday };
}

const wholeNumber = (body: Record<string, unknown>, name: string): number => {
  const value = body[name];
  if (typeof value !== 'number' || !Number.isSafeInteger(value) || value < 0) {
    throw badParameter(name);
  }
  return value;
};

/**
 * Reads the additional data for a personal card. The exchange returns some of it under other field
 * names.
 */
function readIdentity({ exchange, body }: SignedInCall) {
  const { occupation, nationality, gender, idType } = body;
  checkField('gender', gender === 'M' || gender === 'F');
  checkField('occupation', isKnownOccupation(String(occupation)));
  checkField('nationality', isKnownCountry(String(nationality)));
  checkField('idType', ID_TYPES.includes(String(idType)));
  checkField('issueDate', dateField(body, 'issueDate') <= exchange.now() + DAY);
  checkField('idNoExpiryDate', dateField(body, 'idNoExpiryDate') >= exchange.now() - DAY);
  return {
    ...readTexts(body, IDENTITY_TEXT_FIELDS),
    gender: String(gender),
    occupation: String(occupation),
    nationality: String(nationality),
    idType: String(idType),
    annualSalary: wholeNumber(body, 'annualSalary'),
    expectedMonthlyVolume: wholeNumber(body, 'expectedMonthlyVolume'),
    idIssueDate: textField(body, 'issueDate'),
    idExpiryDate: textField(body, 'idNoExpiryDate'),
    ssn: optionalText(body, 'ssn') ?? '',
    ipAddress: textField(body, 'ipAddress'),
  };
}

const PHOTO_FIELDS = ['idFrontId', 'idBackId', 'idHoldId'];

function readPhotos({ exchange, account, body }: SignedInCall) {
  const { photos } = identityOf(exchange, account);
  return Object.fromEntries(
    PHOTO_FIELDS.map((name) => {
      const path = textField(body, name);
      checkField(name, photos.has(path));
      return [name, path];
    }),
  );
}

function submitHolder(call: SignedInCall, type: CardType, fields: Holder['fields']): Holder {
  const { exchange, account } = call;
  const existingHolder = holderOf(exchange, account, type);
  const values = {
    fields,
    state: HOLDER_STATUS.waiting,
    reviewStartedAt: exchange.now(),
    creationNo: '',
  };
  if (existingHolder) return Object.assign(existingHolder, values);
  const id = nextSerialNumber(exchange);
  const holder: Holder = { ...values, id, type, photos: {}, orderNo: '' };
  holdersOf(exchange, account).push(holder);
  return holder;
}

function reviewHolder(exchange: Exchange, holder: Holder) {
  const [seconds, decision] = outcomesOf(exchange).applications.holder;
  const isDue = exchange.now() >= holder.reviewStartedAt + seconds * 1000;
  if (holder.state !== HOLDER_STATUS.waiting || !isDue) return;
  holder.state = decision === 'passes' ? HOLDER_STATUS.approved : HOLDER_STATUS.rejected;
}

/** Completes the reviews that are due. */
export function reviewHolders(exchange: Exchange, account: Account) {
  for (const holder of holdersOf(exchange, account)) reviewHolder(exchange, holder);
}

/** Handles `POST …/saveHolderInfo`. */
export function saveHolder(call: SignedInCall) {
  const { exchange, account, body } = call;
  const type = findTypeByNumber(exchange, body.cardTypeId);
  if (!type) throw badParameter('cardTypeId');
  if (!hasPassedIdentity(exchange, account)) throw refusals.cardsNeedIdentity();
  const existingHolder = holderOf(exchange, account, type);
  const photos = type.isPersonal ? readPhotos(call) : {};
  const holder =
    existingHolder && isHolderLocked(existingHolder.state)
      ? existingHolder
      : submitHolder(call, type, {
          ...readTexts(body, TEXT_FIELDS),
          ...readPerson(call),
          ...(type.isPersonal && readIdentity(call)),
        });
  holder.photos = photos;
  holder.orderNo = `H${nextSerialNumber(exchange)}`;
  reviewHolder(exchange, holder);
  return holderResponse(call, holder);
}

/**
 * Creates the holder from the one-page application form, which has fewer fields and no documents.
 * Returns the existing holder if it is approved or under review.
 */
export function createHolderFromShortForm(call: SignedInCall, type: CardType): Holder {
  const { exchange, account, body } = call;
  const existingHolder = holderOf(exchange, account, type);
  if (existingHolder && isHolderLocked(existingHolder.state)) return existingHolder;
  const names = ['firstName', 'lastName', 'email', 'address', 'postCode'];
  const texts = names.map((name) => [name, textField(body, name)]);
  const mobile = optionalText(body, 'mobile') ?? '';
  return submitHolder(call, type, { ...Object.fromEntries(texts), mobile, ...readPerson(call) });
}

export function holderResponse(call: SignedInCall, holder: Holder) {
  const photos = Object.entries(holder.photos).flatMap(([name, path]) => [
    [name, path],
    [`${name}Url`, signedPhotoUrl(call, path)],
  ]);
  return {
    holderId: holder.id,
    status: holder.state,
    ...holder.fields,
    ...Object.fromEntries(photos),
    merchantOrderNo: holder.orderNo,
    createHolderOrderNo: holder.creationNo,
  };
}
