import { useId } from 'react';
import { HOLDER_FIELDS, latestBirthday } from '@/lib/cards';
import { useText } from '@/texts';
import { PhoneField } from '@/ui-kit/PhoneField/PhoneField';
import { Picture } from '@/ui-kit/Picture/Picture';
import { chooseFromSearch } from '@/ui-kit/SearchSheet/chooseFromSearch';
import { ChoicePart, DayPart } from './ChoicePart';
import { TextPart } from './TextPart';
import type { HolderForm } from './useHolderForm';

interface PartProps {
  readonly form: HolderForm;
}

export function FormHeader() {
  const t = useText();
  return (
    <header className="space-y-2">
      <h2 className="font-medium text-16">{t('assets_openCardApplyHeaderTitle')}</h2>
      <p className="text-12 text-secondary">{t('assets_openCardApplyHeaderContent')}</p>
    </header>
  );
}

export const NameParts = ({ form }: PartProps) => (
  <div className="grid grid-cols-2 gap-2">
    <TextPart form={form} name="firstName" label="assets_openCardApplyFirstName" />
    <TextPart form={form} name="lastName" label="assets_openCardApplyLastName" />
  </div>
);

export const BirthdayPart = ({ form }: PartProps) => (
  <DayPart
    form={form}
    name="birthday"
    label="assets_birthday"
    latest={latestBirthday(new Date())}
  />
);

export const PostCodePart = ({ form }: PartProps) => (
  <TextPart form={form} name="postCode" label="assets_postCode" />
);

export function PhonePart({ form }: PartProps) {
  const t = useText();
  const { fields, change, isLocked, type } = form;
  const label = t('assets_openCardApplyAreaCodeMobile');
  const chooseAreaCode = async () => {
    const item = await chooseFromSearch({
      title: t('assets_selectPhoneAreaCode'),
      // Two countries may share a code.
      items: type.areaCodeList.map(({ code, name, areaCode, avatar }) => ({
        code: areaCode || code,
        label: name,
        detail: code,
        leading: <Picture source={avatar} fit="cover" className="h-4 w-6 rounded-xs" />,
      })),
      selected: type.areaCodeList.find(({ code }) => code === fields.areaCode)?.areaCode,
    });
    if (item) change({ areaCode: item.detail });
  };
  return (
    <PhoneField
      label={`* ${label}`}
      placeholder={t('assets_pleaseInput')}
      {...HOLDER_FIELDS.mobile}
      {...(form.isShort && { minLength: 0 })}
      minLengthError={t('assets_pleaseFillInCorrectly', { type: label })}
      dialCode={fields.areaCode}
      onDialCodeClick={() => void chooseAreaCode()}
      value={fields.mobile}
      onChange={(mobile) => change({ mobile })}
      disabled={isLocked}
    />
  );
}

/** Another country has other cities. */
export function PlaceParts({ form }: PartProps) {
  const t = useText();
  const id = useId();
  const { fields, change, type } = form;
  const { countryInfoList, holderCardVo: holder } = type;
  const country = countryInfoList.find(({ code }) => code === fields.country);
  return (
    <fieldset aria-labelledby={id} className="space-y-1">
      <p id={id} className="font-medium text-14 leading-6">
        * {t('assets_openCardApplyCountryCity')}
      </p>
      <div className="grid grid-cols-2 gap-2">
        <ChoicePart
          form={form}
          name="country"
          called="cards_country"
          options={countryInfoList}
          fallback={holder?.country === fields.country ? holder.countryName : undefined}
          onChoose={(code) => code !== fields.country && change({ country: code, town: '' })}
        />
        <ChoicePart
          form={form}
          name="town"
          called="cards_city"
          options={country?.cityList ?? []}
          fallback={holder?.town === fields.town ? holder.townName : undefined}
        />
      </div>
    </fieldset>
  );
}
