import { createContext } from 'react';

/** Whether the device has a network connection. Provided by the root of the app. */
export const OnlineContext = createContext(true);
