import { createContext } from 'react';

/** Whether the device has a network, as the app's root tells the kit. */
export const OnlineContext = createContext(true);
