import Constants from 'expo-constants';
import { phoneAnswers } from './testing';

const config = Constants.expoConfig;
const extra: Record<string, string | undefined> = config?.extra ?? {};
const told = phoneAnswers().device ?? {};

export const deviceName: string | null = told.deviceName ?? 'Browser';
export const systemVersion: string | null = told.systemVersion ?? null;

export const appVersion: string | null = told.appVersion ?? config?.version ?? null;
/** A page has no package that could be older than another: only a journey gives it a number. */
export const nativeBuild: string | null = told.nativeBuild ?? null;
export const applicationId: string | null = told.applicationId ?? config?.android?.package ?? null;

export const variant: string | null = told.variant ?? extra.variant ?? null;
export const pushProjectId: string | null = told.pushProjectId ?? extra.projectId ?? null;
export const crashKey: string | null = told.crashKey ?? extra.crashKey ?? null;
export const updateHost: string | null = told.updateHost ?? extra.updateHost ?? null;
