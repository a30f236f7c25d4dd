import { l10nTranslate } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { Picture } from '@/ui-kit/Picture/Picture';
import { chooseFromSearch } from '@/ui-kit/SearchSheet/chooseFromSearch';
import { showToast } from '@/ui-kit/Toast/showToast';
import { type Country, loadCountries } from './countries';

/** Country to select for a dial code that several countries share. */
const COUNTRIES_OF_SHARED_CODES = new Map([
  ['+1', 'US'],
  ['+7', 'RU'],
  ['+39', 'IT'],
  ['+44', 'GB'],
  ['+47', 'NO'],
  ['+61', 'AU'],
]);

interface CountryPickerOptions {
  readonly title: string;
  /** Country code ("CN"), or the dial code ("+86") if only that is known. */
  readonly selected: string;
  readonly showsDialCode: boolean;
}

async function choose({ title, selected, showsDialCode }: CountryPickerOptions) {
  const countries = await blockPageWhile(loadCountries().catch(() => null));
  if (!countries) {
    showToast(l10nTranslate('common_loadError'));
    return undefined;
  }
  const selectedCode = COUNTRIES_OF_SHARED_CODES.get(selected) ?? selected;
  return chooseFromSearch({
    title,
    items: countries.map((country) => ({
      ...country,
      label: country.name,
      leading: <Picture source={country.flag} fit="cover" className="h-4 w-6 rounded-xs" />,
      ...(showsDialCode ? { detail: country.dialCode } : { keywords: country.dialCode }),
    })),
    selected: countries.find(
      ({ code, dialCode }) => code === selectedCode || dialCode === selectedCode,
    )?.code,
  });
}

/**
 * Lets the user choose the country or region of a phone number. `selected` is a country code
 * ("CN"), or a dial code ("+86") if only that is known. Resolves to undefined if the user chooses
 * none.
 */
export const chooseDialCode = (selected: string): Promise<Country | undefined> =>
  choose({ title: l10nTranslate('mine_selectPhoneAreaCode'), selected, showsDialCode: true });

/** Lets the user choose a country or region, without showing dial codes. */
export const chooseCountry = (selected: string): Promise<Country | undefined> =>
  choose({ title: l10nTranslate('mine_selectCountryRegion1'), selected, showsDialCode: false });
