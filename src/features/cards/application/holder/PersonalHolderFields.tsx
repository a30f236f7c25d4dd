import { useQuery, useQueryClient } from '@tanstack/react-query';
import { l10nTranslate, useText } from '@/texts';
import { Divider } from '@/ui-kit/Divider/Divider';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { TextField } from '@/ui-kit/TextField/TextField';
import { showToast } from '@/ui-kit/Toast/showToast';
import { GENDERS } from '../../holderChoices';
import { ipAddressOrPlaceholder } from '../holderForm';
import { occupationsQuery } from '../queries';
import {
  FormHeader,
  HolderBirthdayField,
  HolderNameFields,
  HolderPostCodeField,
} from './basicFields';
import { CountryAndCityFields } from './CountryAndCityFields';
import { HolderPhoneField } from './HolderPhoneField';
import { HolderSelectField } from './HolderSelectField';
import { HolderEmailField, HolderTextField } from './HolderTextField';
import { AccountPurposeField, HolderAmountField } from './prefilledFields';
import type { HolderForm } from './useHolderForm';

/** Characters that the card issuer accepts in an address. */
const ADDRESS_CHARACTERS = /[A-Za-z0-9\- ]/;

/** Fields for the holder of a personal card. */
export function PersonalHolderFields({ form }: { readonly form: HolderForm }) {
  const t = useText();
  return (
    <div className="space-y-4">
      <FormHeader />
      <HolderNameFields form={form} />
      <HolderSelectField
        form={form}
        name="gender"
        label="assets_gender"
        options={GENDERS.map(({ code, name }) => ({ code, name: t(name) }))}
      />
      <HolderBirthdayField form={form} />
      <OccupationField form={form} />
      <AccountPurposeField form={form} />
      <HolderAmountField form={form} name="annualSalary" label="assets_annualSalary" />
      <HolderAmountField
        form={form}
        name="expectedMonthlyVolume"
        label="assets_expectedMonthlyVolume"
      />
      <Divider />
      <HolderPhoneField form={form} />
      <HolderEmailField form={form} />
      <CountryAndCityFields form={form} />
      <HolderTextField
        form={form}
        name="address"
        label="assets_address"
        allowed={ADDRESS_CHARACTERS}
      />
      <HolderPostCodeField form={form} />
      <TextField
        label={`* ${t('assets_ipAddressDetails')}`}
        value={ipAddressOrPlaceholder(form.type.ip)}
        onChange={() => {}}
        disabled
      />
    </div>
  );
}

function OccupationField({ form }: { readonly form: HolderForm }) {
  const client = useQueryClient();
  const { data = [] } = useQuery(occupationsQuery);
  const load = async () => {
    const loaded = await blockPageWhile(client.fetchQuery(occupationsQuery).catch(() => null));
    if (!loaded) showToast(l10nTranslate('assets_retryError'));
    return loaded ?? [];
  };
  return (
    <HolderSelectField
      form={form}
      name="occupation"
      label="assets_occupation"
      options={data}
      load={load}
    />
  );
}
