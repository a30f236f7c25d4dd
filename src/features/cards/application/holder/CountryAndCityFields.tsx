/*
 * Two select fields side by side keep the country and town codes in the shared form. The cities on
 * offer come from the entry of `countryInfoList` that matches the chosen country, so the country
 * has to be chosen first.
 */
import { useId } from 'react';
import { useText } from '@/texts';
import { HolderSelectField } from './HolderSelectField';
import type { HolderForm } from './useHolderForm';

/** Fields for country and city. A change of country clears the city. */
export function CountryAndCityFields({ form }: { readonly form: HolderForm }) {
  const t = useText();
  const id = useId();
  const { fields, change, type } = form;
  const { countryInfoList, holderCardVo: holder } = type;
  // Undefined while the form's country code is not in the list. The city field then gets an empty
  // list and, having no `load`, opens nothing on a tap.
  const country = countryInfoList.find(({ code }) => code === fields.country);
  return (
    <fieldset aria-labelledby={id} className="space-y-1">
      <p id={id} className="font-medium text-14 leading-6">
        * {t('assets_openCardApplyCountryCity')}
      </p>
      <div className="grid grid-cols-2 gap-2">
        <HolderSelectField
          form={form}
          name="country"
          nameKey="cards_country"
          options={countryInfoList}
          fallback={holder?.country === fields.country ? holder.countryName : undefined}
          onChoose={(code) => code !== fields.country && change({ country: code, town: '' })}
        />
        <HolderSelectField
          form={form}
          name="town"
          nameKey="cards_city"
          options={country?.cityList ?? []}
          fallback={holder?.town === fields.town ? holder.townName : undefined}
        />
      </div>
    </fieldset>
  );
}
