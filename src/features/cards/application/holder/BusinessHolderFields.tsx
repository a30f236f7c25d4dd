import {
  FormHeader,
  HolderBirthdayField,
  HolderNameFields,
  HolderPostCodeField,
} from './basicFields';
import { CountryAndCityFields } from './CountryAndCityFields';
import { HolderPhoneField } from './HolderPhoneField';
import { HolderEmailField, HolderTextField } from './HolderTextField';
import type { HolderForm } from './useHolderForm';

/** Fields for the holder of a business card. */
export const BusinessHolderFields = ({ form }: { readonly form: HolderForm }) => (
  <div className="space-y-4">
    <FormHeader />
    <HolderPhoneField form={form} />
    <HolderEmailField form={form} />
    <HolderNameFields form={form} />
    <HolderBirthdayField form={form} />
    <HolderPostCodeField form={form} />
    <CountryAndCityFields form={form} />
    <HolderTextField form={form} name="address" label="assets_address" />
  </div>
);
