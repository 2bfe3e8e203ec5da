// First, for live reload.
import '@expo/metro-runtime';
import { registerRootComponent } from 'expo';
import { App } from 'expo-router/build/qualified-entry';
import { flushSync } from 'react-dom';

// A browser keeps only what it has compiled by the time this script's first run ends. With the first screen drawn
// by then, later starts compile next to nothing.
flushSync(() => registerRootComponent(App));
