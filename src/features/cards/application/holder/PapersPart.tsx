/*
 * Collects what the holder's papers say, along with the photos of them, in the form passed in. The
 * choice, text and day parts each change their own field. A photo reaches the form only after its
 * upload has given a result, through `form.keepPhoto`.
 */
import { useState } from 'react';
import { DAY } from '@/lib/dates';
import { serverDate } from '@/net/http';
import { useText } from '@/texts';
import { Divider } from '@/ui-kit/Divider/Divider';
import { PhotoSlot, takePhotoFor } from '@/views/photos';
import { ID_TYPES } from '../../holderChoices';
import { uploadPaper } from '../queries';
import { FormHeader } from './basicParts';
import { ChoicePart } from './ChoicePart';
import { DayPart } from './DayPart';
import { TextPart } from './TextPart';
import type { HolderForm, PhotoField } from './useHolderForm';

/**
 * Pairs of form field and text key, in the order of the slots on screen. The field name with `Url`
 * added must exist in `form.fields` as well: the slot for `idBackId` takes its address from
 * `idBackIdUrl`.
 */
const PHOTOS: readonly (readonly [PhotoField, label: string])[] = [
  ['idFrontId', 'assets_idFrontPhoto'],
  ['idBackId', 'assets_idBackPhoto'],
  ['idHoldId', 'assets_faceSelfiePhoto'],
];

/** No paper is valid for longer. */
const LONGEST_DAYS = 10_950;

/** What stands in the holder's papers, and photos of them, each uploaded as soon as it is taken. */
export function PapersPart({ form }: { readonly form: HolderForm }) {
  const t = useText();
  // The state holds the moment of the first render. Calling `serverDate` in the body instead would
  // shift the limits of the issue and expiry dates whenever the form changes.
  const [now] = useState(serverDate);
  const take = async (name: PhotoField) => {
    const sent = await takePhotoFor(uploadPaper);
    // `sent` is empty when no photo came through; the slot then goes on showing what it had.
    // Otherwise the picture and the answer are stored in one call, so that they belong together.
    if (sent) form.keepPhoto(name, sent.photo, sent.answer);
  };
  // The expiry day can lie between `now` and `LONGEST_DAYS` after it, while the issue day has only
  // `now` as its upper limit.
  return (
    <div className="space-y-4">
      <FormHeader />
      <ChoicePart
        form={form}
        name="nationality"
        label="assets_nationality"
        options={form.type.countryInfoList}
      />
      <ChoicePart
        form={form}
        name="idType"
        label="assets_idType"
        options={ID_TYPES.map(({ code, name }) => ({ code, name: t(name) }))}
      />
      <TextPart form={form} name="idNumber" label="assets_idNumber" />
      <div className="grid grid-cols-2 gap-2">
        <DayPart form={form} name="idIssueDate" label="assets_idIssueDate" latest={now} />
        <DayPart
          form={form}
          name="idExpiryDate"
          label="assets_idExpiryDate"
          earliest={now}
          latest={new Date(now.getTime() + LONGEST_DAYS * DAY)}
        />
      </div>
      <TextPart form={form} name="ssn" label="assets_ssnOptional" isOptional />
      <Divider />
      <h2 className="font-medium text-16">{t('assets_idDocumentsUpload')}</h2>
      {PHOTOS.map(([name, label]) => (
        <PhotoSlot
          key={name}
          label={t(label)}
          photo={form.photos[name]}
          address={form.fields[`${name}Url`]}
          onClick={() => take(name)}
        />
      ))}
    </div>
  );
}
