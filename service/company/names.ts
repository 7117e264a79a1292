import type { Random } from './random'

export function words(text: string): string[] {
  return text.split(/\s+/)
}

const firstNames =
  words(`Abhay Ajay Alok Amit Anand Anil Anita Arjun Ashok Bhavna Deepa Deepak Dinesh Farhan Ganesh
  Girish Harish Imran Jaya Kavita Kiran Lata Mahesh Manoj Meera Mohan Naveen Neha Nitin Pooja Prakash Pranav
  Rajesh Ramesh Rekha Rohit Sachin Sanjay Satish Shalini Sneha Sunil Suresh Tarun Uday Varun Vijay Vinod`)

const surnamesByZone: Record<string, string[]> = {
  West: words(
    'Bhosale Chavan Desai Deshmukh Gaikwad Jadhav Joshi Kale Kulkarni More Patel Patil Pawar Shinde Solanki',
  ),
  North: words(
    'Ahlawat Bansal Chauhan Dhillon Garg Gill Gupta Malik Meena Mishra Rathore Saini Sandhu Tyagi Yadav',
  ),
  South: words('Babu Chary Gowda Hegde Krishnan Kumar Murthy Naidu Nayak Pillai Raju Rao Reddy Shetty Varma'),
  East: words('Barman Behera Biswas Bora Das Dutta Ghosh Jha Kalita Mandal Mohanty Pradhan Roy Sahu Sinha'),
}
const allSurnames = Object.values(surnamesByZone).flat()

const firmNames =
  words(`Adarsh Ambika Amrut Annapurna Balaji Bhagyoday Bhoomi Dhanlaxmi Dharti Durga Ekta Ganga
  Gayatri Gokul Gurukrupa Hariyali Janata Kamdhenu Kaveri Kisan Mangal Navjeevan Om Pragati Prerna Sagar Sai
  Samarth Samruddhi Sangam Shakti Shivam Shubham Siddhi Surya Triveni Unnati Utkarsh Vasudha Vikas`)
const firmPrefixes = ['', '', '', 'Shri ', 'New ', 'Jai ']
const shopTrades = [
  'Agro Agencies',
  'Agro Centre',
  'Agro Services',
  'Agro Traders',
  'Beej Bhandar',
  'Farm Supplies',
  'Fertilisers',
  'Krishi Kendra',
  'Krishi Seva Kendra',
  'Seeds & Pesticides',
  'Trading Company',
]
const companyTrades = ['Agri Ventures', 'Agro Formulators', 'Crop Inputs', 'Farm Chemicals', 'Plantations']
const streets = ['Market Yard', 'Station Road', 'Main Bazaar', 'Mandi Road', 'Bus Stand Road', 'College Road']

function surname(random: Random, zone = '') {
  return random.pick(surnamesByZone[zone] ?? allSurnames)
}

export function personName(random: Random, zone?: string): string {
  return `${random.pick(firstNames)} ${surname(random, zone)}`
}

export function firmName(random: Random, zone: string, isCompany: boolean): string {
  const name = random.chance(0.3) ? surname(random, zone) : random.pick(firmPrefixes) + random.pick(firmNames)
  return isCompany ? `${name} ${random.pick(companyTrades)} Pvt Ltd` : `${name} ${random.pick(shopTrades)}`
}

export function streetAddress(random: Random, building: string): string {
  return `${building} ${random.int(1, 120)}, ${random.pick(streets)}`
}

export function mobileNumber(random: Random): string {
  return `${random.int(7, 9)}${random.digits(9)}`
}

/** Draws until it has a value that is not in `taken`, and adds it there. */
export function unused(taken: Set<string>, draw: () => string): string {
  let value = draw()
  while (taken.has(value)) value = draw()
  taken.add(value)
  return value
}
