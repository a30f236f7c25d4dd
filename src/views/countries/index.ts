export { chooseDialCode } from './chooseDialCode';
export { fetchDialCode } from './fetchDialCode';
export { type Country, loadCountries } from './loadCountries';
