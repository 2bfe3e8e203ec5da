import * as Application from 'expo-application';
import Constants from 'expo-constants';
import * as Device from 'expo-device';

/** This phone, the installed app, and what its build fixed. Null means that the phone or the build tells nothing. */

export const deviceName: string | null = Device.deviceName ?? Device.modelName;

export const appVersion: string | null = Application.nativeApplicationVersion;
export const nativeBuild: string | null = Application.nativeBuildVersion;
export const applicationId: string | null = Application.applicationId;

const extra: Record<string, string | undefined> = Constants.expoConfig?.extra ?? {};

export const variant: string | null = extra.variant ?? null;
export const pushProjectId: string | null = extra.projectId ?? null;
export const crashKey: string | null = extra.crashKey ?? null;
export const updateHost: string | null = extra.updateHost ?? null;
