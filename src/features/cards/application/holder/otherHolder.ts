import { l10nTranslate } from '@/texts';
import { GENDERS, ID_TYPES } from '../../holderChoices';
import type { CardTypeDetail } from '../CardTypeDetail';
import { differencesOf, type SentField } from '../holderForm';
import type { Named } from './ChoicePart';
import type { HolderForm } from './useHolderForm';

/** The keys of what the form calls them. */
const LABELS: Readonly<Record<SentField, string>> = {
  firstName: 'assets_openCardApplyFirstName',
  lastName: 'assets_openCardApplyLastName',
  birthday: 'assets_birthday',
  areaCode: 'assets_openCardApplyAreaCodeMobile',
  mobile: 'assets_openCardApplyAreaCodeMobile',
  email: 'assets_email',
  country: 'cards_country',
  town: 'cards_city',
  address: 'assets_address',
  postCode: 'assets_postCode',
  gender: 'assets_gender',
  occupation: 'assets_occupation',
  accountPurpose: 'assets_accountPurpose',
  annualSalary: 'assets_annualSalary',
  expectedMonthlyVolume: 'assets_expectedMonthlyVolume',
  nationality: 'assets_nationality',
  idType: 'assets_idType',
  idNumber: 'assets_idNumber',
  idIssueDate: 'assets_idIssueDate',
  idExpiryDate: 'assets_idExpiryDate',
  ssn: 'assets_ssn',
  idFrontId: 'assets_idFrontPhoto',
  idBackId: 'assets_idBackPhoto',
  idHoldId: 'assets_faceSelfiePhoto',
};

const translated = (choices: readonly Named[]) =>
  choices.map(({ code, name }) => ({ code, name: l10nTranslate(name) }));

/**
 * The holder for whom a card would be paid, and all in which that isn't who was written, in a line each;
 * "" where nothing differs.
 */
export function otherHolder(
  type: CardTypeDetail,
  { written, isPersonal }: Pick<HolderForm, 'written' | 'isPersonal'>,
  occupations: readonly Named[] = [],
): string {
  const { holderCardVo: holder, countryInfoList: countries } = type;
  const differences = differencesOf(type, written, isPersonal);
  if (!holder || differences.length === 0) return '';
  const phone = `${holder.areaCode} ${holder.mobile}`.trim();
  const cities = countries.flatMap(({ cityList }) => cityList);
  const choices: Partial<Record<SentField, readonly Named[]>> = {
    gender: translated(GENDERS),
    idType: translated(ID_TYPES),
    occupation: occupations,
    nationality: countries,
    country: [{ code: holder.country, name: holder.countryName }, ...countries],
    town: [{ code: holder.town, name: holder.townName }, ...cities],
  };
  const told = (name: SentField) => {
    if (name === 'areaCode' || name === 'mobile') return phone;
    const code = holder[name];
    return choices[name]?.find((one) => one.code === code && one.name)?.name ?? code;
  };
  const lines = differences.map((name) => {
    const label = l10nTranslate(LABELS[name]);
    const isPhoto = `${name}Url` in holder;
    return isPhoto ? label : `${label}: ${told(name)}`;
  });
  return [`${holder.firstName} ${holder.lastName}`.trim(), ...new Set(lines)].join('\n');
}
