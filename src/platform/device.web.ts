import Constants from 'expo-constants';
import { phoneAnswers } from './testing';

const config = Constants.expoConfig;
const told = phoneAnswers().device ?? {};

export const deviceName: string | null = told.deviceName ?? 'Browser';

export const appVersion: string | null = told.appVersion ?? config?.version ?? null;
/** A page has no package that could be older than another: only a journey gives it a number. */
export const nativeBuild: string | null = told.nativeBuild ?? null;
export const applicationId: string | null = told.applicationId ?? config?.android?.package ?? null;

/** A browser may use servers on this machine over http, whatever kind of package was last built here. */
export const variant: string | null = told.variant ?? 'development';
export const pushProjectId: string | null = told.pushProjectId ?? null;
export const crashKey: string | null = told.crashKey ?? null;
export const updateHost: string | null = told.updateHost ?? null;
