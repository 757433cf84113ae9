/*
 * Offers four identities as picture tiles and opens the list of experiences for the chosen one.
 * Nothing is stored here: the choice travels on only as route parameters.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import eduTile from '../../image/profile_verification_edt.png';
import founderTile from '../../image/profile_verification_founder.png';
import investorTile from '../../image/profile_verification_investor.png';
import workTile from '../../image/profile_verification_worker.png';
import { screenWidth } from '../../shell/commonUtils';
import type { IdentityType, ScreenProps } from '../../shell/navigation';
import { commonStyles } from '../../ui/commonStyles';
import { ImageButton } from '../../ui/ImageButton';
import { formStyles } from '../formStyles';

/**
 * The array's order is the order on the page. The type serves as the tile's key and as the
 * parameter for the next page, so it has to be unique; the title is both the tile's label and the
 * next page's title.
 */
const identities: { type: IdentityType; title: string; tile: number }[] = [
  { type: 'founder', title: '创始人认证', tile: founderTile },
  { type: 'work', title: '职场人认证', tile: workTile },
  { type: 'investor', title: '投资人认证', tile: investorTile },
  { type: 'edu', title: '学生/教育认证', tile: eduTile },
];

/** Asks in which role the member wants to be verified. */
export default function VerificationTypes({ navigation }: ScreenProps<'VerificationTypes'>) {
  return (
    <ScrollView style={commonStyles.scrollView} contentContainerStyle={styles.content}>
      <Text role="heading" aria-level={2} style={formStyles.subheading}>
        请选择您要认证的身份
      </Text>
      <View style={styles.tiles}>
        {identities.map(({ type, title, tile }) => (
          <ImageButton
            key={type}
            image={tile}
            label={title}
            imageStyle={styles.tile}
            onPress={() =>
              navigation.navigate('RoleList', { chooseMode: false, type, navigationTitle: title })
            }
          />
        ))}
      </View>
    </ScrollView>
  );
}

/**
 * The 60 is made of the two side paddings and the gap between two tiles, 20 each. On a screen 375
 * wide a tile measures 157.5, and two tiles with their gap fill the 335 inside the paddings.
 * Change this number together with those styles, or the tiles no longer fit in pairs.
 */
const size = (screenWidth - 60) / 2;

const styles = StyleSheet.create({
  content: { paddingHorizontal: 20, paddingBottom: 40 },
  tiles: { marginTop: 20, flexDirection: 'row', flexWrap: 'wrap', gap: 20 },
  tile: { width: size, height: size, borderRadius: 10 },
});
