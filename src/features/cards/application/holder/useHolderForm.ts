import { useQuery } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { isHolderLocked } from '@/lib/cards';
import { usualDialCode } from '@/views/countries';
import { GENDERS, ID_TYPES } from '../../holderChoices';
import type { CardTypeDetail, HolderFields } from '../CardTypeDetail';
import { firstFields, isUnknown, knownFields, knowsHolder } from '../holderForm';
import { occupationsQuery } from '../queries';
import { forgetHolder, keepHolder, keptHolder } from './keptHolder';

/** The papers of which there is a photo, by the names of their fields. */
export type PhotoField = 'idFrontId' | 'idBackId' | 'idHoldId';

const whatIsThere = (fields: HolderFields | null): Partial<HolderFields> =>
  Object.fromEntries(Object.entries(fields ?? {}).filter(([, value]) => value !== ''));

const photosOf = ({
  idFrontId,
  idFrontIdUrl,
  idBackId,
  idBackIdUrl,
  idHoldId,
  idHoldIdUrl,
}: HolderFields) => ({ idFrontId, idFrontIdUrl, idBackId, idBackIdUrl, idHoldId, idHoldIdUrl });

/** A choice that isn't offered any more is none; without the list nobody can tell. */
const ifOffered = (code: string, choices: readonly { code: string }[] = []) =>
  choices.length === 0 || choices.some((one) => one.code === code) ? code : '';

interface HolderFormOptions {
  /** Texts to begin with. */
  readonly opened?: Partial<HolderFields> | undefined;
  /** It asks for less, and takes every text. */
  readonly isShort?: boolean;
  /** As the shop has sold it: what is told of one type may leave its model out. */
  readonly isPersonal?: boolean;
}

/**
 * Who gets the card: what the exchange knows, and what the user writes. The phone keeps that until the
 * exchange knows something; for the page without steps it lives as long as the page.
 */
export function useHolderForm(
  type: CardTypeDetail,
  { opened, isShort = false, isPersonal = false }: HolderFormOptions = {},
) {
  const isNew = isUnknown(type);
  const [written, setWritten] = useState(() => ({
    ...firstFields(type),
    ...(isShort ? opened : isNew && keptHolder(type.id)),
  }));
  const [photos, setPhotos] = useState<Partial<Record<PhotoField, File>>>({});
  const { data: dialCode } = useQuery(usualDialCode);
  const { data: occupations } = useQuery({ ...occupationsQuery, enabled: isPersonal });

  const isKept = isNew && !isShort;
  useEffect(() => {
    if (isKept) keepHolder(type.id, written);
  }, [isKept, type.id, written]);
  useEffect(() => {
    if (!isNew && !isShort) forgetHolder(type.id);
  }, [isNew, isShort, type.id]);

  const change = (part: Partial<HolderFields>) => setWritten((now) => ({ ...now, ...part }));
  const offered = type.areaCodeList.find(({ code }) => code === dialCode)?.code ?? '';
  const isFixed = knowsHolder(type) && isHolderLocked(type.holderCardVo?.status);
  const fixed = isFixed ? whatIsThere(knownFields(type)) : {};
  const own: HolderFields = {
    ...written,
    areaCode: written.areaCode || offered,
    gender: ifOffered(written.gender, GENDERS),
    idType: ifOffered(written.idType, ID_TYPES),
    nationality: ifOffered(written.nationality, type.countryInfoList),
    occupation: ifOffered(written.occupation, occupations),
  };
  const fields: HolderFields = {
    ...own,
    ...fixed,
    // Photos can be replaced all the same.
    ...photosOf(written),
  };
  return {
    type,
    fields,
    /** By the user, also where the exchange knows the holder otherwise by now. */
    written: { ...written, areaCode: own.areaCode },
    change,
    /** The exchange knows it, and takes nothing else any more. */
    isLocked: (name: keyof HolderFields) => name in fixed,
    isShort,
    isPersonal,
    /** Taken on this page: they are shown from the phone itself. */
    photos,
    keepPhoto(name: PhotoField, photo: File, { fileId, url }: { fileId: string; url: string }) {
      setPhotos((others) => ({ ...others, [name]: photo }));
      change({ [name]: fileId, [`${name}Url`]: url });
    },
  };
}

export type HolderForm = ReturnType<typeof useHolderForm>;
