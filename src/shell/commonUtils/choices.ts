import { industries } from '../../store/industries';
import { provinces } from '../../store/regions';

const regions = provinces.map(({ name, city }) => ({ name, cities: city.map((entry) => entry.name) }));

/** For filters: the provinces with their cities, each starting with the whole province. */
export const areas = regions.map(({ name, cities }) => ({
  key: name,
  values: cities.length > 1 ? [`${name}全省`, ...cities] : cities,
}));

/** For pickers with two columns: a record with one key, whose value lists the entries of the second column. */
export type PickerEntry = Record<string, string[]>;

export const pickerAreas: PickerEntry[] = regions.map(({ name, cities }) => ({ [name]: cities }));

/** The same without the entry for several regions. */
export const pickerAreasExact = pickerAreas.filter((entry) => !('多地域' in entry));

export const pickerIndustries: PickerEntry[] = industries.map(({ key, values }) => ({ [key]: values }));

export const noSubIndustries = industries.map(({ key }) => key);

/** The years from now back to 1970. */
export const startYears = Array.from(
  { length: new Date().getFullYear() - 1969 },
  (_, index) => new Date().getFullYear() - index,
);

/** The tags for an event's place. */
export const FEATURES = ['近地铁', '有WIFI', '有停车位', '投影大屏幕', '餐饮', '白板', '话筒'];

/** The default options of the picture picker. */
export const imagePickerConfig = {
  title: '请选择',
  takePhotoButtonTitle: '相机',
  chooseFromLibraryButtonTitle: '相册',
  cancelButtonTitle: '取消',
  quality: 0.5,
  allowsEditing: true,
};

export const imageMultiplePickerConfig = imagePickerConfig;
