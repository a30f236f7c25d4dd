/*
 * Lays out the details of the identity document and its photo slots on one shared form. Selects,
 * texts and dates write their values through `form.change`. A photo takes another path: it is
 * uploaded first, and then the picture and the server's response go to `form.keepPhoto` together.
 */
import { useState } from 'react';
import { DAY } from '@/lib/dates';
import { serverDate } from '@/net/http';
import { useText } from '@/texts';
import { Divider } from '@/ui-kit/Divider/Divider';
import { PhotoSlot, uploadDocumentPhoto } from '@/views/photos';
import { ID_TYPES } from '../../holderChoices';
import { uploadHolderPhoto } from '../queries';
import { FormHeader } from './basicFields';
import { HolderDateField } from './HolderDateField';
import { HolderSelectField } from './HolderSelectField';
import { HolderTextField } from './HolderTextField';
import type { HolderForm, PhotoField } from './useHolderForm';

/**
 * The slots appear in this order. Each name is also the stem of the form field with the photo's
 * URL: `idFrontId` reads `idFrontIdUrl`, so a new entry needs such a field too.
 */
const PHOTOS: readonly (readonly [PhotoField, label: string])[] = [
  ['idFrontId', 'assets_idFrontPhoto'],
  ['idBackId', 'assets_idBackPhoto'],
  ['idHoldId', 'assets_faceSelfiePhoto'],
];

/**
 * Counted from `now`, not from the issue date, and multiplied by `DAY` because `getTime` is in
 * milliseconds.
 */
const MAX_VALIDITY_DAYS = 10_950;

/** Fields for the holder's identity document. Photos are uploaded as soon as they are taken. */
export function IdentityDocumentFields({ form }: { readonly form: HolderForm }) {
  const t = useText();
  // Passed as a function and kept in state, so the limits of both dates rest on one moment and
  // don't move with each render. It is the latest issue date and the earliest expiry date.
  const [now] = useState(serverDate);
  const uploadPhoto = async (name: PhotoField) => {
    const uploaded = await uploadDocumentPhoto(uploadHolderPhoto);
    // Without an upload result the form is left as it was, including a photo kept before.
    if (uploaded) form.keepPhoto(name, uploaded.photo, uploaded.response);
  };
  return (
    <div className="space-y-4">
      <FormHeader />
      <HolderSelectField
        form={form}
        name="nationality"
        label="assets_nationality"
        options={form.type.countryInfoList}
      />
      <HolderSelectField
        form={form}
        name="idType"
        label="assets_idType"
        options={ID_TYPES.map(({ code, name }) => ({ code, name: t(name) }))}
      />
      <HolderTextField form={form} name="idNumber" label="assets_idNumber" />
      <div className="grid grid-cols-2 gap-2">
        <HolderDateField form={form} name="idIssueDate" label="assets_idIssueDate" latest={now} />
        <HolderDateField
          form={form}
          name="idExpiryDate"
          label="assets_idExpiryDate"
          earliest={now}
          latest={new Date(now.getTime() + MAX_VALIDITY_DAYS * DAY)}
        />
      </div>
      <HolderTextField form={form} name="ssn" label="assets_ssnOptional" isOptional />
      <Divider />
      <h2 className="font-medium text-16">{t('assets_idDocumentsUpload')}</h2>
      {PHOTOS.map(([name, label]) => (
        <PhotoSlot
          key={name}
          label={t(label)}
          photo={form.photos[name]}
          photoUrl={form.fields[`${name}Url`]}
          onClick={() => uploadPhoto(name)}
        />
      ))}
    </div>
  );
}
