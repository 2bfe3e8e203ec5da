import { createContext } from 'react';

/** Whether the fields here can't be written in, also by whoever gets to them without a finger. */
export const LockedContext = createContext(false);
