/** A browser itself never stays scrolled beyond the end of the content. */
export { ScrollView } from 'react-native';
