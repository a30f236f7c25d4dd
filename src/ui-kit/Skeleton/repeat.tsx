import { Fragment, type ReactNode } from 'react';

/** The same part so many times. */
export const repeat = (count: number, part: ReactNode) =>
  [...Array(count).keys()].map((place) => <Fragment key={place}>{part}</Fragment>);
