import { useQuery } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { isHolderLocked } from '@/lib/cards';
import { defaultDialCodeQuery } from '@/views/countries';
import { GENDERS, ID_TYPES } from '../../holderChoices';
import type { CardTypeDetail, HolderFields } from '../CardTypeDetail';
import {
  hasNoHolderData,
  holderFieldsOf,
  initialHolderFields,
  isHolderCreated,
} from '../holderForm';
import { occupationsQuery } from '../queries';
import { deleteHolderDraft, holderDraft, saveHolderDraft } from './holderDraft';

/** Fields that contain the ID of an uploaded photo. */
export type PhotoField = 'idFrontId' | 'idBackId' | 'idHoldId';

const withoutEmptyFields = (fields: HolderFields | null): Partial<HolderFields> =>
  Object.fromEntries(Object.entries(fields ?? {}).filter(([, value]) => value !== ''));

const photosOf = ({
  idFrontId,
  idFrontIdUrl,
  idBackId,
  idBackIdUrl,
  idHoldId,
  idHoldIdUrl,
}: HolderFields) => ({ idFrontId, idFrontIdUrl, idBackId, idBackIdUrl, idHoldId, idHoldIdUrl });

/**
 * Returns "" if the choice is no longer offered. Without a list of choices it can't be checked, and
 * stays.
 */
const clearIfUnavailable = (code: string, options: readonly { code: string }[] = []) =>
  options.length === 0 || options.some((option) => option.code === code) ? code : '';

interface HolderFormOptions {
  readonly initialValues?: Partial<HolderFields> | undefined;
  /** Whether this is the single-page form, which requires fewer fields and accepts any text. */
  readonly isSinglePage?: boolean;
  /**
   * Whether the shop sells this type as a personal card. `CardTypeDetail` doesn't always say so.
   */
  readonly isPersonal?: boolean;
}

/**
 * State of the holder's form: data from the exchange, and what the user types. Typed data is stored
 * on the device until the exchange has data about the holder. The single-page form stores nothing.
 */
export function useHolderForm(
  type: CardTypeDetail,
  { initialValues, isSinglePage = false, isPersonal = false }: HolderFormOptions = {},
) {
  const isNew = hasNoHolderData(type);
  const [typedFields, setTypedFields] = useState(() => ({
    ...initialHolderFields(type),
    ...(isSinglePage ? initialValues : isNew && holderDraft(type.id)),
  }));
  const [photos, setPhotos] = useState<Partial<Record<PhotoField, File>>>({});
  const { data: dialCode } = useQuery(defaultDialCodeQuery);
  const { data: occupations } = useQuery({ ...occupationsQuery, enabled: isPersonal });

  const savesDraft = isNew && !isSinglePage;
  useEffect(() => {
    if (savesDraft) saveHolderDraft(type.id, typedFields);
  }, [savesDraft, type.id, typedFields]);
  useEffect(() => {
    if (!isNew && !isSinglePage) deleteHolderDraft(type.id);
  }, [isNew, isSinglePage, type.id]);

  const change = (part: Partial<HolderFields>) =>
    setTypedFields((previous) => ({ ...previous, ...part }));
  const defaultAreaCode = type.areaCodeList.find(({ code }) => code === dialCode)?.code ?? '';
  const hasLockedFields = isHolderCreated(type) && isHolderLocked(type.holderCardVo?.status);
  const lockedFields = hasLockedFields ? withoutEmptyFields(holderFieldsOf(type)) : {};
  const availableFields: HolderFields = {
    ...typedFields,
    areaCode: typedFields.areaCode || defaultAreaCode,
    gender: clearIfUnavailable(typedFields.gender, GENDERS),
    idType: clearIfUnavailable(typedFields.idType, ID_TYPES),
    nationality: clearIfUnavailable(typedFields.nationality, type.countryInfoList),
    occupation: clearIfUnavailable(typedFields.occupation, occupations),
  };
  const fields: HolderFields = {
    ...availableFields,
    ...lockedFields,
    // Photos can be replaced even when the other fields are locked.
    ...photosOf(typedFields),
  };
  return {
    type,
    fields,
    /** What the user has typed, even if the exchange has stored something else in the meantime. */
    typedFields: { ...typedFields, areaCode: availableFields.areaCode },
    change,
    /** Returns whether the exchange has stored this value and accepts no changes any more. */
    isLocked: (name: keyof HolderFields) => name in lockedFields,
    isSinglePage,
    isPersonal,
    /** Photos taken on this page. They are displayed from the device. */
    photos,
    keepPhoto(name: PhotoField, photo: File, { fileId, url }: { fileId: string; url: string }) {
      setPhotos((others) => ({ ...others, [name]: photo }));
      change({ [name]: fileId, [`${name}Url`]: url });
    },
  };
}

export type HolderForm = ReturnType<typeof useHolderForm>;
