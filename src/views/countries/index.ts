export { chooseCountry, chooseDialCode } from './chooseDialCode';
export { type Country, fetchDialCode, loadCountries, usualDialCode } from './countries';
