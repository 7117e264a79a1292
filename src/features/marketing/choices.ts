export const DAYS_OF_WEEK = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday']
export const PANCHAYAT_TYPES = ['Gram Panchayat', 'Group Gram Panchayat', 'Nagar Panchayat']
export const FARMER_CATEGORIES = ['Advance', 'Leader', 'Progressive']
export const IRRIGATION_SOURCES = ['Borewell', 'Canal', 'Drip', 'Open Well', 'Rain-fed', 'River', 'Tank']
export const PESTS = [
  'Aphids',
  'Blight',
  'Bollworm',
  'Mildew',
  'Rust',
  'Stem Borer',
  'Thrips',
  'Weeds',
  'Whitefly',
]
